// Lets blocks fall into empty positions and new ones enter the board, until nothing can move.
//
// A block that starts to fall stands in the next position at once; only its node is still on the way. It speeds up as it
// falls, and lands when no free position follows. What stands above follows a moment later. A block that can't fall
// straight slides into what nothing else will fill.
#pragma once

#include "level/board/AbstractInGameCycleController.h"
#include "level/collapse/FallWays.h"
#include "level/generation/IRefillChooser.h"
#include "level/params/CollapseTweenParams.h"

namespace game {

class CollapseSolver : public Scriptlet {
public:
    void init(Ref<InGameGrid> grid);
    bool isCollapsing() const { return !falling_.empty(); }
    // Something falls, will fall, or will come.
    bool canSomethingHappen() const { return isCollapsing() || isUnsettled_; }
    // Something on the way to this free position will end here.
    bool isSomethingFallingLinear(const CellPosition& target) const;
    bool isLeftNext() const { return isLeftNext_; } // the sides from which blocks slide take turns
    // Something else moved the block off its position: it falls back, and on if there is room.
    void externalOnBlockFell(const LifeRef<Block>& block);
    // The board waits, as during an animation of the whole of it.
    [[nodiscard]] Lock pause() { return pause_.lock(); }
    BlockGeneratorCellStrategy& generation() { return *generation_; }
    IRefillChooser* refillChooser = nullptr; // a component beside this one; null: all is drawn by lot

    void onFrame() override;
    static void describe(Describe<CollapseSolver>&);

private:
    struct Falling {
        LifeRef<Block> block;
        float speed;
        bool isInTeleport = false;
        float voidWay = 0; // the length of the way that it makes unseen
    };

    void findWays();
    void startFalls();
    bool fillFrom(CellPosition& target);
    bool fillFromAside(CellPosition& target);
    bool generateInto(CellPosition& target);
    bool isReady(const CellPosition& target) const;
    bool hasOtherWay(const CellPosition& source, const CellPosition& target) const;
    void start(CellPosition& from, CellPosition& to);
    void hop(Falling& falling, CellPosition& from, CellPosition& to);
    bool advance(Falling& falling, float seconds); // false when it has landed
    void land(Block& block);
    void onTeleported(const Ref<Block>& block);
    void onFinishStep(UserIntervention);
    void onResult(GameResult, GameResult result);

    Ref<InGameGrid> grid_;
    std::unique_ptr<BlockGeneratorCellStrategy> generation_;
    Ref<CollapseTweenParams> params_;
    FallWays ways_;
    std::unordered_map<const CellPosition*, double> freeSince_; // game time; those without a block
    std::vector<Falling> falling_;
    bool isUnsettled_ = true, isLeftNext_ = false;
    Lockable pause_;
};

}
