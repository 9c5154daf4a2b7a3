/*
 * Starts the building of a lobby object in a given state and announces it with BuildOrdered. The
 * sequence goes on at once if nothing was started, and waits only for short builds.
 */
#include "story/quests/commands/SequencerCommandBuildObject.h"

#include "core/eventbus/GameEvents.h"
#include "core/registry/SceneComponentProvider.h"
#include "lobby/world/objects/IsoFieldController.h"
#include "story/quests/commands/Events.h"

namespace game {

DESCRIBE(SequencerCommandBuildObject) { d.base<ExtendedSequencerCommand>(); }

void SequencerCommandBuildObject::play(const Value&) {
    auto field = S::di<IsoFieldController>();
    auto object =
        field ? field->getIsoFieldObjectByName(getParameter(0)).as<AbstractIsoStaticObject>() : nullptr;
    std::string state = getParameter(1);
    // An object under construction counts as there whatever state it is building, so a second
    // order does not disturb the first.
    bool isThere = object && (object->buildingStateInd() >= 0 || object->currentStateSilent()->name == state);
    if (!object || isThere || !field->buildIsoStaticState(object, state, getParameterAsFloat(2, -1), {}))
        return stop();
    BuildOrdered news;
    news.isoObjectName = object->name;
    news.isoObjectStateName = state;
    notify(news);
    startSteplet(wait(object));
}

Steplet SequencerCommandBuildObject::wait(Ref<AbstractIsoStaticObject> object) {
    constexpr int soon = 5; // seconds
    // A buildDuration of 5 is still waited for; with 6 the loop ends at once and the sequence goes
    // on while the object is built.
    while (object && object->buildingStateInd() >= 0 &&
           !(object->buildingObject() && object->buildingObject()->buildDuration() > soon))
        co_yield nullptr;
    stop();
}

}
