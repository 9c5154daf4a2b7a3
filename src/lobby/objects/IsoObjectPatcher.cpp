#include "lobby/objects/IsoObjectPatcher.h"

#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "dialogue/IQuestLog.h"
#include "dialogue/database/StoryQuests.h"
#include "lobby/objects/AbstractIsoStaticObject.h"
#include "lobby/objects/IsoAlive.h"
#include "lobby/objects/IsoSaveManager.h"
#include "lobby/save/IsoModelUserData.h"

namespace game {

DESCRIBE(IsoObjectPatcher::BasePatchData) {
    d.field("questName", &IsoObjectPatcher::BasePatchData::questName);
    d.field("isoObjectName", &IsoObjectPatcher::BasePatchData::isoObjectName);
    d.field("questState", &IsoObjectPatcher::BasePatchData::questState);
}
DESCRIBE(IsoObjectPatcher::IsoStaticPatchData) {
    d.base<BasePatchData>();
    d.field("isoObjectStates", &IsoObjectPatcher::IsoStaticPatchData::isoObjectStates);
}
DESCRIBE(IsoObjectPatcher::IsoAlivePatchData) {
    d.base<BasePatchData>();
    d.field("stateName", &IsoObjectPatcher::IsoAlivePatchData::stateName);
}
DESCRIBE(IsoObjectPatcher::IsoAliveObjectPatchData) {
    d.base<BasePatchData>();
    d.field("enable", &IsoObjectPatcher::IsoAliveObjectPatchData::enable);
}
DESCRIBE(IsoObjectPatcher) {
    d.base<Assetlet>();
    d.field("patches", &IsoObjectPatcher::patches);
    d.field("isoAlivePatches", &IsoObjectPatcher::isoAlivePatches);
    d.field("isoAliveEnablePatches", &IsoObjectPatcher::isoAliveEnablePatches);
}

namespace {

// The patches of quests that nobody knows drop out.
template<class Object, class Patch, class Job>
void applyPatches(const std::vector<Patch>& patches, const IsoObjectPatcher::Objects& objects, Job job) {
    auto quests = D::i<IQuestLog>();
    if (!quests) return;
    std::vector<std::pair<int, const Patch*>> ordered;
    for (const Patch& patch : patches)
        if (auto number = quests->sortingNum(patch.questName)) ordered.emplace_back(*number, &patch);
    std::ranges::stable_sort(ordered, {}, [](auto& entry) { return entry.first; });
    std::ranges::reverse(ordered);
    std::set<std::string> handled;
    for (auto& [number, patch] : ordered) {
        auto found = objects.find(patch->isoObjectName);
        auto object = found == objects.end() ? nullptr : found->second.template as<Object>();
        if (!object || handled.contains(patch->isoObjectName) ||
            quests->getQuestState(patch->questName) != patch->questState)
            continue;
        handled.insert(patch->isoObjectName);
        job(*patch, *object);
    }
}

}

// A thing may be ahead of its latest finished quest, never behind it. Any look will do where one is wanted.
std::vector<IsoObjectPatcher::IsoStaticPatchData> IsoObjectPatcher::ofStory(const Objects& objects) {
    std::vector<IsoStaticPatchData> all;
    auto add = [&](const std::string& quest, const std::string& name, const std::string& state) {
        auto found = objects.find(name);
        auto thing = found == objects.end() ? nullptr : found->second.as<AbstractIsoStaticObject>();
        if (!thing) return;
        std::vector<std::string> reached{state};
        auto& states = thing->stateList();
        auto wanted = std::ranges::find(states, state, &StateOfISO::name);
        if (wanted != states.end() && wanted->isSelectableByPlayer)
            for (auto& look : states)
                if (look.isSelectableByPlayer && look.name != state) reached.push_back(look.name);
        for (auto& earlier : all)
            if (earlier.isoObjectName == name)
                earlier.isoObjectStates.insert(earlier.isoObjectStates.end(), reached.begin(), reached.end());
        all.push_back({{quest, name, QuestState::Abandoned}, reached});
    };
    for (auto& quest : StoryQuests::instance()->quests)
        for (auto& [thing, state] : quest.changes()) add(quest.name, thing, state);
    return all;
}

void IsoObjectPatcher::patchThings(const Objects& objects) const {
    if (isPatched_) return;
    auto all = ofStory(objects);
    all.insert(all.end(), patches.begin(), patches.end());
    applyPatches<AbstractIsoStaticObject>(all, objects, [](const IsoStaticPatchData& patch, auto& thing) {
        auto* state = thing.currentStateSilent();
        auto& fitting = patch.isoObjectStates;
        if (fitting.empty() || (state && std::ranges::find(fitting, state->name) != fitting.end())) return;
        thing.setStateByName(fitting[0], true);
        if (auto saves = S::di<IsoSaveManager>()) saves->requestObjectSaving(&thing, true);
    });
}

void IsoObjectPatcher::patchPeople(const Objects& objects) {
    if (std::exchange(isPatched_, true)) return;
    applyPatches<IsoAlive>(isoAlivePatches, objects, [](const IsoAlivePatchData& patch, IsoAlive& person) {
        auto data = person.model() ? person.model()->isoUserData() : nullptr;
        if (data && data->currentViewStateName() == patch.stateName) return;
        if (!person.setState(patch.stateName, -1))
            DebugConsole::log("Failed to apply patch for IsoAlive: " + person.name +
                                  ", stateName: " + patch.stateName + ", quest: " + patch.questName,
                              LogType::Error);
    });
    applyPatches<IsoAlive>(isoAliveEnablePatches, objects,
                           [](const IsoAliveObjectPatchData& patch, IsoAlive& person) {
                               if (person.isCharacterEnabled() == patch.enable) return;
                               if (patch.enable)
                                   person.enableCharacter({});
                               else
                                   person.disableCharacter({});
                           });
}

}
