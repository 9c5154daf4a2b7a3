/*
 * Finds, in a list of pairs kept as data, the bundle clip that stands in for a built-in one, and
 * the built-in one for a replacement's name. Both forward lookups share one search and differ in
 * how they load: at once, or by a steplet on the immortal runner. The reverse lookup compares
 * names and loads nothing.
 */
#include "ui/bundles/AnimReplacementContainer.h"

#include "core/steplets/StepletRunner.h"

namespace game {

DESCRIBE(AnimationClipAndPathPair) {
    d.field("baseClip", &AnimationClipAndPathPair::baseClip);
    d.field("replacement", &AnimationClipAndPathPair::replacement);
}
DESCRIBE(AnimReplacementContainer) {
    d.base<Assetlet>();
    d.field("allReplacements", &AnimReplacementContainer::allReplacements);
}

const PathAndBundleNamePair* AnimReplacementContainer::replacementOf(const Ref<Clip>& baseClip) const {
    // Searches from the back: with the pairs (A, x) and (A, y), A gives y. The test of baseClip
    // keeps a null clip from matching a pair whose own clip is unset. The result points into
    // allReplacements, so it holds only until that vector changes.
    auto found = std::find_if(allReplacements.rbegin(), allReplacements.rend(),
                              [&](auto& pair) { return baseClip && pair.baseClip == baseClip; });
    return found == allReplacements.rend() ? nullptr : &found->replacement;
}

Ref<Clip> AnimReplacementContainer::getOverrideFor(const Ref<Clip>& baseClip) const {
    auto* link = replacementOf(baseClip);
    auto bundles = D::i<ILoadedBundles>();
    return link && bundles ? bundles->loadAssetFromBundle<Clip>(*link, false) : nullptr;
}

StepletWithData AnimReplacementContainer::getOverrideForAsync(const Ref<Clip>& baseClip) const {
    auto* link = replacementOf(baseClip);
    auto bundles = D::i<ILoadedBundles>();
    if (!link || !bundles) return {};
    return {*StepletRunner::immortalInstance(), bundles->loadAssetFromBundleAsync(*link, Type::of<Clip>())};
}

Ref<Clip> AnimReplacementContainer::getBaseClipByOverrideName(std::string_view clipName) const {
    auto found = std::find_if(allReplacements.rbegin(), allReplacements.rend(),
                              [&](auto& pair) { return pair.replacement.shortName == clipName; });
    return found == allReplacements.rend() ? nullptr : found->baseClip;
}

}
