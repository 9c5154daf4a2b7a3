// Destroys what matches by itself when blocks have landed. It looks again only after the board has changed, and never at
// what a block of the same kind is about to join.
#pragma once

#include "level/blocks/base/BlockChainDamager.h"

namespace game {

class MatchesProcessor {
public:
    MatchesProcessor(double autoMatchingDelay, Ref<InGameGrid> grid, BlockChainDamager& damager)
        : autoMatchingDelay_(autoMatchingDelay), grid_(std::move(grid)), blockChainDamager_(damager) {}

    void DoAutoMatches(); // in each frame of the play
    bool GridAnalyzed() const { return seenChanges_ == grid_->Changes(); }

    // The next look is at least so far away.
    void DelayAutoMatches(double seconds);
    void DelayAutoMatchesFrames(int frames);

private:
    static bool isStillFed(const ShuffleFigure& figure);

    double autoMatchingDelay_, nextAutoMatchTime_ = 0;
    Ref<InGameGrid> grid_;
    BlockChainDamager& blockChainDamager_;
    long seenChanges_ = -1, nextFrame_ = 0;
};

}
