// Clips from bundles that take the place of built-in ones.
#pragma once

#include "core/steplets/StepletWithData.h"
#include "engine/motion/Clip.h"
#include "ui/bundles/LoadableAssetlet.h"

namespace game {

struct AnimationClipAndPathPair {
    Ref<Clip> baseClip;
    PathAndBundleNamePair replacement;
    static void describe(Describe<AnimationClipAndPathPair>&);
};

// Of two replacements for a clip the later one counts. What isn't replaced gives nothing.
class AnimReplacementContainer : public LoadableAssetlet<AnimReplacementContainer> {
public:
    std::vector<AnimationClipAndPathPair> allReplacements;

    Ref<Clip> getOverrideFor(const Ref<Clip>& baseClip) const;            // only from an open bundle
    StepletWithData getOverrideForAsync(const Ref<Clip>& baseClip) const; // runs already; gives a Ref<Clip>
    Ref<Clip> getBaseClipByOverrideName(std::string_view clipName) const;

    static void describe(Describe<AnimReplacementContainer>&);

private:
    const PathAndBundleNamePair* replacementOf(const Ref<Clip>& baseClip) const;
};

}
