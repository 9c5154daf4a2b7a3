/*
 * Waits, then lets the base class load the asset, which calls the onAssetLoaded() here. That plays
 * one opening move, and each completed move afterwards queues random ones from `animations`.
 */
#include "ui/view/SpineAnimationRandomRunner.h"

#include "engine/base/Random.h"

namespace game {

DESCRIBE(SpineAnimationRandomRunner) {
    d.base<SpineAnimationRunner>();
    d.field("showAnimations", &SpineAnimationRandomRunner::showAnimations);
    d.field("showDelay", &SpineAnimationRandomRunner::showDelay);
}

static Random nextChance{1}; // its own, so that it changes no game

Steplet SpineAnimationRandomRunner::start() {
    co_yield RealSeconds{showDelay};
    co_yield SpineAnimationRunner::start();
}

// The delay serves as a threshold here, and the list should fall: with 1, 0.6 and 0.3, a number of
// 0.2 takes the third, 0.5 the second and 0.8 the first.
const SpineAnimationRunner::AnimData* SpineAnimationRandomRunner::chooseShow() const {
    if (showAnimations.empty()) return nullptr;
    float wanted = nextChance.value();
    for (size_t i = showAnimations.size() - 1; i > 0; --i)
        if (showAnimations[i].delay >= wanted) return &showAnimations[i];
    return &showAnimations[0];
}

void SpineAnimationRandomRunner::onAssetLoaded() {
    auto* show = chooseShow();
    if (!show) return;
    // The move's name also chooses the skin.
    anim_ = makeSkeleton(parent, show->name);
    if (!anim_) return;
    anim_->set(0, show->name, false);
    anim_->completed().add({this, &SpineAnimationRandomRunner::onAnimationComplete});
}

// One for each track, unless one waits there already.
void SpineAnimationRandomRunner::onAnimationComplete(const TrackEntry&) {
    for (int track = 0; track < int(animations.size()); ++track) {
        // Drawn from the whole list, so two tracks may get the same move.
        auto& next = animations[size_t(nextChance.range(0, int(animations.size())))];
        if (!anim_->isWaiting(track)) anim_->add(track, next.name, next.loop, next.delay);
    }
}

}
