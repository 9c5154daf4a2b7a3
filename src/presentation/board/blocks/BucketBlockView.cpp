/*
 * Shows a count as rays and throws when the count jumps back up. Counts reach showCount through
 * the base class; it compares each with left_, the one before, and either sets the rays or starts
 * throwOut. While throwing_ runs, the rays stay lit and only left_ follows the count.
 */
#include "presentation/board/blocks/BucketBlockView.h"

#include "engine/base/Maths.h"
#include "presentation/looks/LevelSounds.h"

namespace game {

DESCRIBE(BucketBlockView) {
    d.base<CountdownBlockView>();
    d.field("rays", &BucketBlockView::rays);
    d.field("soundsToDrop", &BucketBlockView::soundsToDrop);
}

void BucketBlockView::setModel(Ref<Block> block) {
    // Both come before the base call, which shows the first count at once: with left_ at 0 that
    // count neither sounds nor throws.
    left_ = 0;
    throwing_.cancel();
    CountdownBlockView::setModel(block);
}

void BucketBlockView::showCount(int left) {
    CountdownBlockView::showCount(left);
    int before = std::exchange(left_, left);
    bool isFull = before && left >= before; // and counts from the beginning
    size_t hits = isFull ? 0 : size_t(std::max(0, left));
    if (before && hits < soundsToDrop.size() && !soundsToDrop[hits].empty())
        LevelSounds::play(soundsToDrop[hits]);
    if (isFull)
        throwOut();
    else if (!throwing_.isRunning())
        fixRayEnabled(left);
}

void BucketBlockView::fixRayEnabled(int left) {
    // With five rays and 3 left the first two shine; 0 left lights them all.
    for (size_t i = 0; i < rays.size(); ++i) rays[i]->setActive(int(i) < int(rays.size()) - left);
}

// It ducks, and leaps up with what flies out of it.
void BucketBlockView::throwOut() {
    constexpr double seconds = 0.7;
    fixRayEnabled(0);
    auto leap = [this](float share) {
        // At a share of 0.35 this is -0.18: 1.108 wide and 0.82 high. The factor (1 - share) ends
        // the leap at normal size.
        float high = share < 0.35f ? -0.18f * std::sin(pi / 2 * share / 0.35f)
                                   : 0.24f * std::sin(3 * pi * (share - 0.42f)) * (1 - share);
        place({0, 0.3f * high}, {1 - 0.6f * high, 1 + high});
    };
    motion_.cancel();
    motion_ = Tween::value(node(), 0, 1, seconds, {this, leap}).onComplete({this, [this] {
                                                                                place({}, {1, 1});
                                                                            }});
    // Reads left_ only when the time is up, so a count that came meanwhile is the one shown.
    throwing_ = Tween::call(node(), seconds, {this, [this] { fixRayEnabled(left_); }});
}

}
