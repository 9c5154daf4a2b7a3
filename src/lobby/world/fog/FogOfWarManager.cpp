#include "lobby/world/fog/FogOfWarManager.h"

#include "core/eventbus/GameEvents.h"
#include "core/registry/SceneComponentProvider.h"
#include "story/dialogue/Events.h"

namespace game {

DESCRIBE(FogOfWarManager) {
    d.base<Scriptlet>();
    d.field("linearFogs", &FogOfWarManager::linearFogs);
    d.field("uniqueFogs", &FogOfWarManager::uniqueFogs);
}

void FogOfWarManager::onCreate() { SceneComponentProvider::registerComponent<FogOfWarManager>(this); }

void FogOfWarManager::init() {
    checkQuestDependableFogs();
    subscribe<QuestStateChanged>({this, &FogOfWarManager::checkQuestDependableFogs});
}

void FogOfWarManager::checkQuestDependableFogs() {
    auto set = [](QuestDependantFogOfWar& fog, bool isShown) {
        if (isShown)
            fog.enableFog();
        else
            fog.disableFog();
    };
    for (auto& fog : uniqueFogs) set(*fog, fog->shouldBeActive());
    bool isFirst = true;
    for (auto& fog : linearFogs) {
        bool isShown = isFirst && fog->shouldBeActive();
        set(*fog, isShown);
        isFirst = isFirst && !isShown;
    }
}

void FogOfWarManager::disableFogByName(const std::string& fogName, float duration) {
    auto hasName = [&](const Ref<QuestDependantFogOfWar>& fog) { return fog->node()->name == fogName; };
    if (auto fog = std::ranges::find_if(uniqueFogs, hasName); fog != uniqueFogs.end())
        return (*fog)->disableFog(duration);
    auto named = std::ranges::find_if(linearFogs, hasName);
    for (auto& fog : linearFogs) fog->disableFog();
    if (named != linearFogs.end() && ++named != linearFogs.end()) (*named)->enableFog();
}

}
