/*
 * Decides which fogs lie over the island. After init, loaded bundles recheck the bundle fogs and
 * changed quest states recheck the quest fogs. Unique fogs each judge for themselves, while linear
 * fogs form a chain in which at most one is enabled.
 */
#include "lobby/world/fog/FogOfWarManager.h"

#include "core/eventbus/GameEvents.h"
#include "core/ports/ILoadedBundles.h"
#include "core/registry/SceneComponentProvider.h"
#include "story/dialogue/Events.h"

namespace game {

DESCRIBE(FogOfWarManager) {
    d.base<Scriptlet>();
    d.field("linearFogs", &FogOfWarManager::linearFogs);
    d.field("uniqueFogs", &FogOfWarManager::uniqueFogs);
    d.field("bundleDependant", &FogOfWarManager::bundleDependant);
}

void FogOfWarManager::onCreate() { SceneComponentProvider::registerComponent<FogOfWarManager>(this); }

void FogOfWarManager::onDestroy() {
    if (auto bundles = D::i<ILoadedBundles>())
        bundles->bundleLoaded.remove({this, &FogOfWarManager::checkBundleFogs});
}

void FogOfWarManager::init() {
    checkBundleFogs();
    if (auto bundles = D::i<ILoadedBundles>())
        bundles->bundleLoaded.add({this, &FogOfWarManager::checkBundleFogs});
    // This first check runs before drift_ becomes 2.5, so only later quest changes make fogs go
    // with that duration.
    checkQuestDependableFogs();
    drift_ = 2.5f;
    subscribe<QuestStateChanged>({this, &FogOfWarManager::checkQuestDependableFogs});
}

void FogOfWarManager::checkBundleFogs() {
    for (auto& fog : bundleDependant)
        if (fog) fog->init();
}

void FogOfWarManager::checkQuestDependableFogs() {
    for (auto& fog : uniqueFogs) fog->init();
    bool isFirst = true;
    // The first fog that should be active wins. If the answers are no, yes, yes, only the second
    // is enabled and the third is disabled.
    for (auto& fog : linearFogs) {
        bool isShown = isFirst && fog->shouldBeActive();
        isShown ? fog->enableFog() : fog->disableFog(drift_);
        isFirst = isFirst && !isShown;
    }
}

Ref<QuestDependantFogOfWar> FogOfWarManager::findUnique(const std::string& fogName) const {
    for (auto& fog : uniqueFogs)
        if (fog->node()->name == fogName) return fog;
    return {};
}

// A unique fog goes alone. Otherwise the whole chain is disabled and the fog after the named one
// enabled, without asking shouldBeActive; after the last one none follows.
void FogOfWarManager::disableFogByName(const std::string& fogName, float duration) {
    auto hasName = [&](const Ref<QuestDependantFogOfWar>& fog) { return fog->node()->name == fogName; };
    if (auto fog = findUnique(fogName)) return fog->disableFog(duration);
    auto named = std::ranges::find_if(linearFogs, hasName);
    for (auto& fog : linearFogs) fog->disableFog();
    if (named != linearFogs.end() && ++named != linearFogs.end()) (*named)->enableFog();
}

}
