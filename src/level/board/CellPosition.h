// A slot of the board, there for the whole level: its place, its ground in layers, the stack of blocks that stands on it,
// where blocks come from and go to, and its walls. Blocks stand only where there is ground.
//
// Whoever works on a slot holds a lock of it; meanwhile nothing falls, matches or is touched here.
//
//   Lock lock = position->lock();     // until its end; may be moved into a routine
#pragma once

#include "engine/base/Lock.h"
#include "engine/motion/Animator.h"
#include "level/board/BlockMover.h"
#include "level/board/Cell.h"

namespace game {

class BlockGeneratorCell;
class TeleportInCell;
class TeleportOutCell;

class CellPosition : public Scriptlet {
public:
    // On the whole grid.
    int globalCol = 0, globalRow = 0;
    operator IntVector2() const { return {globalCol, globalRow}; }
    std::string debugCoordinatesString() const;
    // In the sector that is played; -1 outside of it.
    int currentSectorLocalCol = -1, currentSectorLocalRow = -1;
    bool isInActiveSector() const { return currentSectorLocalCol >= 0; }

    int shuffleLockBit = Cell::nowhere; // sides with a wall: it stops swaps and falls, but no match
    GravityDir gravityDir = GravityDir::Down;

    // Along gravity, set for the sector that is played.
    std::optional<GravityDir> fallDir;      // the way in which blocks leave; none when they stay
    Ref<CellPosition> cpFallTo, cpFallFrom; // may have no ground

    LifeRef<BlockGeneratorCell> generator;         // drops new blocks here
    LifeRef<BlockGeneratorCell> relevantGenerator; // whose blocks reach this slot
    Ref<TeleportInCell> teleportIn;                // blocks leave here for another slot
    Ref<TeleportOutCell> teleportOut;
    Ref<Cell> catchCell;

    bool isIgnored = false; // part of a tunnel: nothing falls from here or to here
    bool inConveyer = false;
    bool isDamageForbidden = false; // while the blocks of a match gather

    // Locks are counted.
    [[nodiscard]] Lock lock() { return locks_.lock(); }
    bool isLock() const { return locks_.isLocked(); }
    Event<Ref<CellPosition>> lockChangeEvent; // at the first lock and at the last release

    // The ground, from the outermost layer in.
    const std::vector<LifeRef<Cell>>& cells() const { return cells_; }
    bool hasCell() const { return !cells_.empty(); }
    static constexpr int innermost = std::numeric_limits<int>::max();
    void addCell(const LifeRef<Cell>& cell, int layer = innermost);
    // For a layer that goes. The blocks go with the last one.
    void removeCell(Cell& cell);
    bool containsCell(std::string_view view) const;
    int countCellsByModel(const CellModel& model) const;
    int lockBit() const; // of all layers

    // All that is here, ground and blocks, for a belt that carries it on. It slides in from where it was.
    struct Content {
        std::vector<LifeRef<Cell>> cells;
        LifeRef<Block> block;
    };
    Content takeContent();
    void putContent(Content content, double seconds);
    Event<Ref<CellPosition>, LifeRef<Cell>> cellChanged; // and the outermost layer before the change

    // The outermost block, which covers the others.
    const LifeRef<Block>& block() const { return block_; }
    std::vector<LifeRef<Block>> blockStack() const; // from the outside in
    LifeRef<Block> getLastDecoratedBlock() const;
    // Anywhere in the stack, also as a part of a block.
    bool containsBlock(const BlockModel& model) const;
    bool containsBlock(std::string_view view) const;
    bool containsBlock(int id, bool untilColour = false) const; // not below the first block that has a colour
    bool canProduceBlock(const BlockModel& model) const;

    // Puts a stack here, or nothing; gives the one before, which keeps its cellPosition until it stands elsewhere.
    using Pass = BlockMover::Pass;
    LifeRef<Block> setBlock(const LifeRef<Block>& block, double animDuration = 0, Pass pass = Pass::Alone);
    bool isTweenCompleted() const { return mover_.isCompleted(); }
    // For a block that dies: the one that it covers takes its place.
    void removeBlock(Block& block);
    Event<Ref<CellPosition>, LifeRef<Block>> blockChanged; // and the one before

    // Through DamagingManager, unless it is part of a damage pass. Hits the blocks, and the ground where they let the
    // damage through.
    void damage(DamageType type, bool makeCarpet = false, bool isSilent = false);
    bool isDamageable() const;
    bool damagableForDamageType(DamageType type) const; // never without a block

    // The slot itself counts as its neighbour.
    bool isNeighborOf(const CellPosition& other) const;
    bool isOrthogonalNeighbourOf(const CellPosition& other) const;
    // Between neighbours. For diagonal ones both ways around the corner must be open.
    bool blockedByWall(const CellPosition& neighbour) const;
    bool willShuffle(const CellPosition& neighbour) const; // there is ground and no wall
    bool willLink(const CellPosition& neighbour) const;    // the ground lets blocks match

    // A carpet spreads from slots that have one to others, unless what stands there is in its way.
    bool canUseCarpetFrom() const;
    bool canGenerateCarpetInto() const;
    bool tryGenerateCarpet(int direction = -1); // of a towel roll; -1: it just appears

    // From the finger, first to the block.
    void onTouchDown();
    void onTouchDrag() { onTouchDragEvent.raise(this); }
    void onTouchUp();
    void onTouchEnter() { onTouchEnterEvent.raise(this); }
    void onTouchExit() { onTouchExitEvent.raise(this); }
    Event<Ref<CellPosition>> onTouchDownEvent, onTouchDragEvent, onTouchUpEvent, onTouchEnterEvent,
        onTouchExitEvent;

    // The block leans into the wind for a moment.
    void playWindAnimation();
    void setBlockViews(); // covering views hide what is below them

    Ref<SceneNode> borders; // that the border builder makes
    Ref<Animator> windAnimator;

    void onCreate() override;
    static void describe(Describe<CellPosition>&);

private:
    bool isCarpetBlocked() const;

    Lockable locks_;
    std::vector<LifeRef<Cell>> cells_;
    LifeRef<Block> block_;
    BlockMover mover_;
};

// Holds all of them. Missing ones are skipped.
[[nodiscard]] std::vector<Lock> lockAll(const CellPositions& positions);

}
