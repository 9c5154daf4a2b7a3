/*
 * Orders a build from the field and holds the sequence while it is a short one. play finds the
 * object by name, build places the order and tells the others, and wait looks at the object each
 * frame until isBuiltSoon is false. When nothing was ordered the command stops at once.
 */
#include "quests/commands/SequencerCommandBuildObject.h"

#include "core/eventbus/GameEvents.h"
#include "core/registry/SceneComponentProvider.h"
#include "lobby/objects/IsoFieldController.h"
#include "quests/commands/Events.h"

namespace game {

DESCRIBE(SequencerCommandBuildObject) { d.base<ExtendedSequencerCommand>(); }

void SequencerCommandBuildObject::play(const Value&) {
    if (auto object = thing(); build(object, getParameter(1), getParameterAsFloat(2, -1)))
        startSteplet(wait(object));
    else
        stop();
}

Ref<AbstractIsoStaticObject> SequencerCommandBuildObject::thing() const {
    auto field = S::di<IsoFieldController>();
    return field ? field->getIsoFieldObjectByName(getParameter(0)).as<AbstractIsoStaticObject>() : nullptr;
}

bool SequencerCommandBuildObject::build(const Ref<AbstractIsoStaticObject>& object, const std::string& state,
                                        float duration) {
    // An index of 0 or more means that a build is under way. A second order is refused then, as is
    // one for the state that it already has.
    bool isThere = object && (object->buildingStateInd() >= 0 || object->currentStateSilent()->name == state);
    if (!object || isThere || !S::di<IsoFieldController>()->buildIsoStaticState(object, state, duration, {}))
        return false;
    // Sent after the field has accepted the order, so listeners don't hear of refused ones.
    BuildOrdered news;
    news.isoObjectName = object->name;
    news.isoObjectStateName = state;
    notify(news);
    return true;
}

bool SequencerCommandBuildObject::isBuiltSoon(const Ref<AbstractIsoStaticObject>& object) {
    constexpr int soon = 5; // seconds
    // A build of 5 seconds is waited for, one of 6 is not. While there is no building object yet,
    // it counts as soon.
    return object && object->buildingStateInd() >= 0 &&
           !(object->buildingObject() && object->buildingObject()->buildDuration() > soon);
}

Steplet SequencerCommandBuildObject::wait(Ref<AbstractIsoStaticObject> object) {
    while (isBuiltSoon(object)) co_yield nullptr;
    stop();
}

}
