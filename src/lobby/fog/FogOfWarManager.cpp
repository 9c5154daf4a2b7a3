/*
 * Switches the fogs of the island on and off as quests and bundles change. init() judges them all
 * once and then listens: a loaded bundle reruns checkBundleFogs(), a changed quest
 * checkQuestDependableFogs(). disableFogByName() steps in from outside, without asking the rules
 * of the fogs.
 */
#include "lobby/fog/FogOfWarManager.h"

#include "core/eventbus/GameEvents.h"
#include "core/ports/ILoadedBundles.h"
#include "core/registry/SceneComponentProvider.h"
#include "dialogue/Events.h"
#include "engine/draw/Collider.h"
#include "engine/draw/IsoWorld.h"
#include "engine/scene/Scenes.h"

namespace game {

DESCRIBE(FogOfWarManager) {
    d.base<Scriptlet>();
    d.field("linearFogs", &FogOfWarManager::linearFogs);
    d.field("uniqueFogs", &FogOfWarManager::uniqueFogs);
    d.field("bundleDependant", &FogOfWarManager::bundleDependant);
}

void FogOfWarManager::onCreate() { SceneComponentProvider::registerComponent<FogOfWarManager>(this); }

void FogOfWarManager::init() {
    checkBundleFogs();
    if (auto bundles = D::i<ILoadedBundles>())
        listen(bundles->bundleLoaded, {this, &FogOfWarManager::checkBundleFogs});
    // Has to run before drift_ is set: with 0 the fogs of the chain that aren't due vanish at
    // once. Later checks let them fade for 2.5 seconds.
    checkQuestDependableFogs();
    drift_ = 2.5f;
    subscribe<QuestStateChanged>({this, &FogOfWarManager::checkQuestDependableFogs});
}

void FogOfWarManager::checkBundleFogs() {
    // A fog destroys its own node once its bundle is there, so a later check may find an empty
    // reference.
    for (auto& fog : bundleDependant)
        if (fog) fog->init();
}

// Tests six points around the middle of the tile, two across by three up, against the shape of
// each unique fog. One hit is enough. Fogs that are switched off, have no shape or are fading
// already hide nobody, and neither does anything without a manager or a world.
bool FogOfWarManager::hidesPersonOn(Vec2 tile) {
    constexpr float sides[] = {-0.5f, 0.5f},
                    heights[] = {-0.6f, 0.4f, 1.4f}; // clouds are larger than their shape
    auto manager = S::di<FogOfWarManager>();
    auto world = Scenes::find<IsoWorld>();
    if (!manager || !world) return false;
    Vec2 feet = world->toScreen(Vec3(tile + Vec2(0.5f, 0.5f), 0));
    return std::ranges::any_of(manager->uniqueFogs, [&](auto& fog) {
        auto shape = fog->node()->isActiveInTree() ? fog->node()->template get<Collider>() : nullptr;
        if (!shape || fog->isFading()) return false;
        // From here on places are relative to the fog's node, as the shape is asked.
        Vec2 place = feet - fog->node()->position().xy();
        for (float x : sides)
            for (float y : heights)
                if (shape->contains(place + Vec2(x, y))) return true;
        return false;
    });
}

void FogOfWarManager::checkQuestDependableFogs() {
    for (auto& fog : uniqueFogs) fog->init();
    bool isFirst = true;
    for (auto& fog : linearFogs) {
        // Once a fog is shown, isFirst stays false and the rest go off, needed or not. If the
        // first isn't needed but the second and third are, only the second is shown.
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

void FogOfWarManager::disableFogByName(const std::string& fogName, float duration) {
    auto hasName = [&](const Ref<QuestDependantFogOfWar>& fog) { return fog->node()->name == fogName; };
    if (auto fog = findUnique(fogName)) return fog->disableFog(duration);
    auto named = std::ranges::find_if(linearFogs, hasName);
    // The chain goes at once, without the duration, and the fog after the named one is then
    // switched on. If the named one is the last, or the name is unknown, none is switched on.
    for (auto& fog : linearFogs) fog->disableFog();
    if (named != linearFogs.end() && ++named != linearFogs.end()) (*named)->enableFog();
}

}
