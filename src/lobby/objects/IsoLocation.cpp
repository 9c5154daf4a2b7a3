#include "lobby/objects/IsoLocation.h"

#include "core/ports/IDayTime.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "lobby/objects/CompositeIsoStaticObject.h"
#include "lobby/objects/IsoStaticObject.h"

namespace game {

DESCRIBE(IsoLocation) {
    d.base<Scriptlet>();
    d.field("loadOnStart", &IsoLocation::loadOnStart);
    d.field("spritesDefaultMaterial", &IsoLocation::spritesDefaultMaterial);
}
DESCRIBE(IsoLocationsHead) { d.base<IsoLocation>(); }

void IsoLocation::onCreate() {
    if (loadOnStart) loadLocation();
}

void IsoLocation::onStart() {
    auto time = spritesDefaultMaterial ? S::di<IDayTime>() : nullptr;
    if (time) time->registerRuntimeMaterial(spritesDefaultMaterial);
}

void IsoLocation::loadLocation() {
    for (auto& thing : node()->allInChildren<IsoStaticObject>())
        for (StateOfISO& state : thing->states) {
            state.unload();
            state.load(thing->node(), false);
        }
}

bool IsoLocation::checkCompositeObjectStates() const {
    std::vector<std::string> problems;
    for (auto& group : node()->allInChildren<CompositeIsoStaticObject>())
        for (auto& member : group->groupObjects) {
            if (!member) {
                problems.push_back("group object is null " + group->name);
                continue;
            }
            auto &states = group->stateList(), &others = member->stateList();
            if (states.size() != others.size())
                problems.push_back(Text::format("Inconsistent amount of states, {0} ({1}) {2} ({3})",
                                                states.size(), group->name, others.size(), member->name));
            else
                for (size_t i = 0; i < states.size(); i++)
                    if (states[i].name != others[i].name)
                        problems.push_back(Text::format("State names doesnt match, {0} ({1}) {2} ({3})",
                                                        states[i].name, group->name, others[i].name,
                                                        member->name));
        }
    for (auto& problem : problems) Log::error(problem);
    return problems.empty();
}

}
