// Clips from bundles that take the place of built-in ones.
#pragma once

#include "ui/bundles/IAnimationOverridesContainer.h"
#include "ui/bundles/LoadableAssetlet.h"

namespace game {

struct AnimationClipAndPathPair {
    Ref<Clip> baseClip;
    PathAndBundleNamePair replacement;
    static void describe(Describe<AnimationClipAndPathPair>&);
};

// Of two replacements for a clip the later one counts. What isn't replaced gives nothing.
class AnimReplacementContainer : public LoadableAssetlet<AnimReplacementContainer>,
                                 public IAnimationOverridesContainer {
public:
    std::vector<AnimationClipAndPathPair> allReplacements;

    Ref<Clip> getOverrideFor(const Ref<Clip>& baseClip) const override; // only from an open bundle
    // Runs already; gives a Ref<Clip>.
    StepletWithData getOverrideForAsync(const Ref<Clip>& baseClip) const override;
    Ref<Clip> getBaseClipByOverrideName(std::string_view clipName) const override;

    static void describe(Describe<AnimReplacementContainer>&);

private:
    const PathAndBundleNamePair* replacementOf(const Ref<Clip>& baseClip) const;
};

}
