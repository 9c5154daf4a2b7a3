// Destroys what matches by itself when blocks have landed. It looks again only after the board has changed, and never at
// what a block of the same kind is about to join.
#pragma once

#include "level/matching/BlockChainDamager.h"

namespace game {

class MatchesProcessor {
public:
    MatchesProcessor(double autoMatchingDelay, Ref<InGameGrid> grid, BlockChainDamager& damager)
        : autoMatchingDelay_(autoMatchingDelay), grid_(std::move(grid)), blockChainDamager_(damager) {}

    void doAutoMatches(); // in each frame of the play
    bool gridAnalyzed() const { return seenChanges_ == grid_->changes(); }

    // The next look is at least so far away.
    void delayAutoMatches(double seconds);
    void delayAutoMatchesFrames(int frames);

private:
    static bool isStillFed(const ShuffleFigure& figure);

    double autoMatchingDelay_, nextAutoMatchTime_ = 0;
    Ref<InGameGrid> grid_;
    BlockChainDamager& blockChainDamager_;
    long seenChanges_ = -1, nextFrame_ = 0;
};

}
