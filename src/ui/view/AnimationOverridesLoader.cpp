/*
 * Finds replacements for an animator's clips in a container and applies them. The clips to replace
 * are listed once, at construction; overrides_ collects what was found, and the whole map is given
 * to the animator after each change. The asynchronous way shares that map with the direct ones.
 */
#include "ui/view/AnimationOverridesLoader.h"

#include "core/steplets/StepletRunner.h"

namespace game {

// The animator must exist and have a controller here, as its clips are read at once.
AnimationOverridesLoader::AnimationOverridesLoader(Ref<Animator> animator,
                                                   std::shared_ptr<IAnimationOverridesContainer> container)
    : animator_(std::move(animator)), container_(std::move(container)),
      loadingQueue_(animator_->controller()->clips()) {}

void AnimationOverridesLoader::load() {
    for (auto& baseClip : loadingQueue_)
        if (auto clip = container_->getOverrideFor(baseClip)) overrides_[baseClip] = clip;
    animator_->setClips(overrides_);
}

void AnimationOverridesLoader::load(const Ref<Clip>& baseClip) {
    if (!isOverrideLoaded(baseClip)) replace(baseClip, container_->getOverrideFor(baseClip));
}

void AnimationOverridesLoader::load(const std::string& overrideName) {
    if (auto baseClip = container_->getBaseClipByOverrideName(overrideName)) load(baseClip);
}

bool AnimationOverridesLoader::isOverrideLoaded(const Ref<Clip>& baseClip) const {
    return overrides_.contains(baseClip);
}

void AnimationOverridesLoader::replace(const Ref<Clip>& baseClip, const Ref<Clip>& clip) {
    // Without a replacement the base clip stays, and it isn't marked as loaded, so a later call
    // asks again.
    if (!clip || !animator_) return;
    overrides_[baseClip] = clip;
    animator_->setClips(overrides_);
}

StartedSteplet AnimationOverridesLoader::loadAsync() {
    // The coroutine holds a shared pointer to the loader and keeps it alive, so the loader itself
    // must be owned by one.
    return StepletRunner::instance()->runSteplet(loadOneByOne(shared_from_this()));
}

Steplet AnimationOverridesLoader::loadOneByOne(std::shared_ptr<AnimationOverridesLoader> self) {
    for (auto& baseClip : self->loadingQueue_) {
        // Checked at each turn, since a direct load() may have replaced the clip in the meantime.
        if (self->isOverrideLoaded(baseClip)) continue;
        StepletWithData loading = self->container_->getOverrideForAsync(baseClip);
        co_yield loading.steplet();
        Value result = loading.result();
        if (result.is<Ref<Clip>>()) self->replace(baseClip, result.as<Ref<Clip>>());
        co_yield nullptr;
    }
}

}
