// Lets blocks fall into empty positions and new ones enter the board, until nothing can move.
//
// A block that starts to fall stands in the next position at once; only its node is still on the way. It speeds up as it
// falls, and lands when no free position follows. What stands above follows a moment later.
#pragma once

#include "level/collapse/BlockGeneratorCellStrategy.h"
#include "level/session/grid/InGameGrid.h"

namespace game {

class CollapseSolver : public Scriptlet {
public:
    double fallingDelay = 0.03; // seconds from a position's becoming free to the next block's start
    float startSpeed = 3, acceleration = 32, maxSpeed = 15; // in cells a second
    bool diagonalFall = true;

    void Init(Ref<InGameGrid> grid);
    bool IsCollapsing() const { return !falling_.empty(); }
    // Something falls, will fall, or will come.
    bool CanSomethingHappen() const { return IsCollapsing() || isUnsettled_; }
    // The board waits, as during an animation of the whole of it.
    [[nodiscard]] Lock Pause() { return pause_.lock(); }
    BlockGeneratorCellStrategy& Generation() { return *generation_; }

    void onFrame() override;
    static void describe(Describe<CollapseSolver>&);

private:
    struct Falling {
        LifeRef<Block> block;
        float speed;
    };

    // Along gravity, walls, holes and teleports considered.
    struct Way {
        CellPosition *from = nullptr, *to = nullptr;
        int order = 0;        // a position comes after the one that it falls into
        double freeSince = 0; // game time at which its last block left
        bool wasFree = false;
    };

    void linkFalls();
    CellPosition* feederOf(const CellPosition& position) const;
    void startFalls();
    bool fillFrom(CellPosition& target);
    bool fillDiagonally(CellPosition& target);
    bool generateInto(CellPosition& target);
    bool willBeFed(const CellPosition& target);
    void start(CellPosition& from, CellPosition& to);
    bool advance(Falling& falling, float seconds); // false when it has landed
    static bool canLeave(const CellPosition& position);

    Ref<InGameGrid> grid_;
    std::unique_ptr<BlockGeneratorCellStrategy> generation_;
    CellPositions order_; // those downstream first
    std::unordered_map<const CellPosition*, Way> ways_;
    int orderedSector_ = -1;
    std::vector<Falling> falling_;
    bool isUnsettled_ = true, isLeftNext_ = false;
    Lockable pause_;
};

}
