// A slot of the board, which is there for the whole level: its place, what lies and stands on it, where blocks come
// from and go to, and its walls. Whoever works on it holds a lock; meanwhile nothing falls, matches or is touched here.
#pragma once

#include "engine/base/Lock.h"
#include "level/blocks/Block.h"
#include "level/grid/Cell.h"

namespace game {

class BlockGeneratorCell;

enum Side { Up = 1, Right = 2, Down = 4, Left = 8 };

class CellPosition : public Scriptlet {
public:
    IntVector2 place; // on the whole grid
    GravityDir gravityDir = GravityDir::Down;
    int shuffleLockBit = 0; // sides with a wall
    bool isInActiveSector = false;
    std::vector<Ref<Cell>> cells; // the layers; blocks stand only where there is one
    Ref<CellPosition> teleportTo, teleportFrom;
    Ref<BlockGeneratorCell> generator;

    // Along gravity, walls, holes and teleports considered. Set for the active sector.
    Ref<CellPosition> cpFallFrom, cpFallTo;
    int fallOrder = 0;    // a position comes after the one that it falls into
    double freeSince = 0; // game time at which its last block left

    [[nodiscard]] Lock LockIt() { return locks_.lock(); }
    bool IsLock() const { return locks_.isLocked(); }
    Event<bool>& lockChangeEvent() { return locks_.changed; }

    const LifeRef<Block>& block() const { return block_; } // the outermost one
    bool HasCell() const { return !cells.empty(); }
    bool IsFree() const { return HasCell() && !block_ && !IsLock(); } // a block may come
    bool ContainsBlock(std::string_view view) const;
    bool ContainsCell(std::string_view view) const;
    // All blocks, from the outside in.
    std::vector<LifeRef<Block>> BlockStack() const;

    // Puts the block here, where it is drawn at once unless it keeps its place in the world.
    void SetBlock(const LifeRef<Block>& block, Keep keep = Keep::Local);
    // Under the innermost one.
    void AddBlockUnderBottom(const LifeRef<Block>& block);
    LifeRef<Block> TakeBlock(); // the whole stack
    // For a block that dies: the one that it covers takes its place.
    void RemoveBlock(Block& block);

    // Hits the blocks, and the ground if the blocks let the damage through.
    void Damage(DamageType type, bool isSilent = false);
    bool IsDamageable() const;

    bool BlockedByWall(const CellPosition& neighbour) const; // orthogonal or diagonal
    bool IsNeighborOf(const CellPosition& other) const;
    bool IsOrthogonalNeighbourOf(const CellPosition& other) const;
    // Whether the player may move what stands here.
    bool IsShufflable() const;

    void onCreate() override;
    static void describe(Describe<CellPosition>&);

private:
    Lockable locks_;
    LifeRef<Block> block_;
};

}
