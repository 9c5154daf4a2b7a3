/*
 * Polls the board for matches that need no swap and hands them to the damager. A look happens only
 * when the board has changed since the last one and both the time and the frame limit have passed.
 * The delay methods can move those limits later, never nearer.
 */
#include "level/matching/MatchesProcessor.h"

#include "engine/scene/Time.h"

namespace game {

void MatchesProcessor::delayAutoMatches(double seconds) {
    nextAutoMatchTime_ = std::max(nextAutoMatchTime_, Time::now() + seconds);
}

void MatchesProcessor::delayAutoMatchesFrames(int frames) {
    nextFrame_ = std::max(nextFrame_, long(Time::frame()) + frames);
}

void MatchesProcessor::doAutoMatches() {
    if (gridAnalyzed() || Time::now() < nextAutoMatchTime_ || long(Time::frame()) < nextFrame_) return;
    nextAutoMatchTime_ = Time::now() + autoMatchingDelay_;
    // Noted before anything is destroyed, so that changes made by the destruction lead to another
    // look.
    seenChanges_ = grid_->changes();
    auto figures = blockChainDamager_.findBlockChains();
    if (std::erase_if(figures, isStillFed)) seenChanges_ = -1; // look again when that has landed
    blockChainDamager_.tryDestroyBlockChains(std::move(figures));
}

bool MatchesProcessor::isStillFed(const ShuffleFigure& figure) {
    return std::ranges::any_of(figure.cellPositions, [](auto& position) {
        auto source = position->cpFallFrom;
        // Passes over empty positions to the nearest block that could fall in; the step limit ends
        // the walk even if the links form a circle.
        for (int steps = GridSector::maxWidth; source && steps > 0 && !source->block(); --steps)
            source = source->cpFallFrom;
        return source && source->block() && source->block()->isCollapsing() &&
               source->block()->blockModel->view == position->block()->blockModel->view;
    });
}

}
