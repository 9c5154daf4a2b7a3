/*
 * Plays one move at a time on track 0 and decides at each completion: the same move again while
 * plays are left, otherwise the next group or a shake. Each group keeps its own mixed order and
 * its place in it, while the source of chance is shared by all.
 */
#include "ui/view/SpineRandomAnimationBehaviour.h"

#include "engine/ui/UiSkeleton.h"

namespace game {

DESCRIBE(SpineRandomAnimationBehaviour::Clip) {
    d.field("name", &SpineRandomAnimationBehaviour::Clip::name);
    d.field("minRandLoop", &SpineRandomAnimationBehaviour::Clip::minRandLoop);
    d.field("maxRandLoop", &SpineRandomAnimationBehaviour::Clip::maxRandLoop);
}
DESCRIBE(SpineRandomAnimationBehaviour::ClipVariants) {
    d.field("clips", &SpineRandomAnimationBehaviour::ClipVariants::clips);
}
DESCRIBE(SpineRandomAnimationBehaviour) {
    d.base<Scriptlet>();
    d.field("AnimationParts", &SpineRandomAnimationBehaviour::animationParts);
    d.field("ShakeClips", &SpineRandomAnimationBehaviour::shakeClips);
    d.field("spineAnimationParent", &SpineRandomAnimationBehaviour::spineAnimationParent);
}

static Random pauseChance{1}; // its own, so that it changes no game

// The one that came last is put first, and then each place gets one from behind it: so that one can't stay there.
const SpineRandomAnimationBehaviour::Clip& SpineRandomAnimationBehaviour::ClipVariants::next(Random& random) {
    int all = int(clips.size());
    // After A B C, the swap gives C B A. Place 0 then takes B or A, so C can't follow itself. A
    // single clip skips the loop and does repeat.
    if (index < 0 || index == all) {
        index = 0;
        std::swap(clips.front(), clips.back());
        for (int i = 1; i < all; ++i) std::swap(clips[size_t(i - 1)], clips[size_t(random.range(i, all))]);
    }
    return clips[size_t(index++)];
}

void SpineRandomAnimationBehaviour::onStart() {
    auto place = spineAnimationParent ? spineAnimationParent : node();
    skeleton_ = place->inChildren<UiMultiSkeleton>(Inactive::Include);
    if (!skeleton_) skeleton_ = place->inChildren<Skeletal>(Inactive::Include);
    if (!skeleton_ || animationParts.empty()) return;
    // The search includes inactive nodes, so the one found may be off.
    skeleton_.as<Scriptlet>()->node()->setActive(true);
    listen(skeleton_->completed(), {this, &SpineRandomAnimationBehaviour::onAnimationComplete});
    runAnimations();
}

void SpineRandomAnimationBehaviour::runAnimations() {
    // The wish is used up even when there are no shake clips. It is seen only after all plays of
    // the present move.
    if (std::exchange(showShakeAnim, false) && !shakeClips.empty()) {
        groupIndex_ = 0;
        // runAnimation() takes this to -1, so the shake plays once and the groups then begin from
        // the first.
        loopCount_ = 0;
        return runAnimation(shakeClips[size_t(pauseChance.range(0, int(shakeClips.size())))].name);
    }
    auto& clip = animationParts[groupIndex_].next(pauseChance);
    // The upper end is left out, hence the + 1: from 1 to 3 may give 3, of which runAnimation()
    // leaves 2 to come.
    loopCount_ = clip.maxRandLoop < 1 ? 1 : pauseChance.range(clip.minRandLoop, clip.maxRandLoop + 1);
    groupIndex_ = (groupIndex_ + 1) % animationParts.size();
    runAnimation(clip.name);
}

void SpineRandomAnimationBehaviour::runAnimation(const std::string& animName) {
    skeleton_->clear();
    skeleton_->set(0, animName, false);
    --loopCount_;
}

// The name is copied, as runAnimation() clears the tracks before it uses it.
void SpineRandomAnimationBehaviour::onAnimationComplete(const TrackEntry& entry) {
    if (loopCount_ < 1)
        runAnimations();
    else
        runAnimation(std::string(entry.name));
}

}
