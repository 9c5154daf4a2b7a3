// Knows the clips that take the place of an animator's own, for example those of a person who comes in a bundle.
#pragma once

#include "core/steplets/StepletWithData.h"
#include "engine/motion/Clip.h"

namespace game {

class IAnimationOverridesContainer {
public:
    virtual ~IAnimationOverridesContainer() = default;
    virtual Ref<Clip> getOverrideFor(const Ref<Clip>& baseClip) const = 0;            // absent: there is none
    virtual StepletWithData getOverrideForAsync(const Ref<Clip>& baseClip) const = 0; // gives a Ref<Clip>
    virtual Ref<Clip> getBaseClipByOverrideName(std::string_view clipName) const = 0;
};

}
