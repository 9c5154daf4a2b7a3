/*
 * Commands of the sequencer that let people of the field animate, walk, run or turn. Each builds a
 * sequence of a single action from its parameters and hands it to perform. Walking and turning
 * look up the person and the target first, and stop at once if one is missing.
 */
#include "lobby/flow/life/PeopleCommands.h"

#include "core/registry/SceneComponentProvider.h"
#include "lobby/world/objects/IsoFieldController.h"
#include "lobby/world/objects/IsoSpots.h"

namespace game {

DESCRIBE(SequencerCommandAction) { d.base<SequencerCommandDoAction>(); }
DESCRIBE(SequencerCommandWalkTo) { d.base<SequencerCommandDoAction>(); }
DESCRIBE(SequencerCommandRunTo) { d.base<SequencerCommandWalkTo>(); }
DESCRIBE(SequencerCommandTurnTo) { d.base<SequencerCommandDoAction>(); }

namespace {

Ref<IsoFieldObject> objectNamed(const std::string& name) {
    auto field = S::di<IsoFieldController>();
    return field ? field->getIsoFieldObjectByName(name) : nullptr;
}

}

// The second parameter is both the trigger and the name of the sequence. The performer is passed
// on by name, without a look at the field.
void SequencerCommandAction::play(const Value&) {
    perform({.sequenceName = getParameter(1),
             .performerName = getParameter(0),
             .actions = {{.actionType = IsoActionType::Animate, .trigger = getParameter(1)}}});
}

void SequencerCommandWalkTo::play(const Value&) {
    auto person = objectNamed(getParameter(0)).as<IsoAlive>();
    auto target = objectNamed(getParameter(1));
    auto spot = person && target ? IsoSpots::freeSpotAt(*target, *person) : std::nullopt;
    // No person, no target and no free spot all end here, so the command doesn't wait for a walk
    // that never begins.
    if (!spot) return stop();
    // The place is cut to whole tiles, and the person ends up facing the way the spot looks. The
    // gait travels as the trigger.
    perform({.sequenceName = "walk to " + getParameter(1),
             .performerName = getParameter(0),
             .actions = {{.actionType = IsoActionType::Move,
                          .x = int(spot->place.x),
                          .y = int(spot->place.y),
                          .direction = spot->looks,
                          .trigger = gait()}}});
}

// The heading runs from where the person stands now to the middle of the target, worked out once
// when the command starts; the person needs no free spot, as they don't leave their tile.
void SequencerCommandTurnTo::play(const Value&) {
    auto person = objectNamed(getParameter(0)).as<IsoAlive>();
    auto target = objectNamed(getParameter(1));
    if (!person || !target) return stop();
    perform({.sequenceName = "turn to " + getParameter(1),
             .performerName = getParameter(0),
             .actions = {
                 {.actionType = IsoActionType::Rotate,
                  .direction = IsoSpots::headingTo(person->isoPosition(), IsoSpots::middleOf(*target))}}});
}

}
