// Replaces clips of an animator: all at once, one by one, or one a frame.
#pragma once

#include "engine/motion/Animator.h"
#include "ui/bundles/IAnimationOverridesContainer.h"

namespace game {

class AnimationOverridesLoader : public std::enable_shared_from_this<AnimationOverridesLoader> {
public:
    AnimationOverridesLoader(Ref<Animator> animator, std::shared_ptr<IAnimationOverridesContainer> container);

    void load();
    void load(const Ref<Clip>& baseClip); // unless that was done
    void load(const std::string& overrideName);
    StartedSteplet loadAsync(); // ends with the scene
    bool isOverrideLoaded(const Ref<Clip>& baseClip) const;

private:
    void replace(const Ref<Clip>& baseClip, const Ref<Clip>& clip);
    static Steplet loadOneByOne(std::shared_ptr<AnimationOverridesLoader> self);

    Ref<Animator> animator_;
    std::shared_ptr<IAnimationOverridesContainer> container_;
    std::vector<Ref<Clip>> loadingQueue_;
    std::unordered_map<Ref<Clip>, Ref<Clip>> overrides_;
};

}
