/*
 * Turns the parameters of a script command into an action sequence and gives it to perform(),
 * which ends the command once the sequence is done. Parameter 0 names the person, parameter 1 the
 * move or the target. Walking and running share one play() and differ by gait() alone. Who lacks a
 * person or a target stops at once when walking or turning; a move leaves that check to perform().
 */
#include "lobby/life/PeopleCommands.h"

#include "core/registry/SceneComponentProvider.h"
#include "lobby/life/DustyWay.h"
#include "lobby/objects/IsoFieldController.h"
#include "lobby/objects/IsoSpots.h"

namespace game {

DESCRIBE(SequencerCommandAction) { d.base<SequencerCommandDoAction>(); }
DESCRIBE(SequencerCommandWalkTo) { d.base<SequencerCommandDoAction>(); }
DESCRIBE(SequencerCommandRunTo) { d.base<SequencerCommandWalkTo>(); }
DESCRIBE(SequencerCommandTurnTo) { d.base<SequencerCommandDoAction>(); }

namespace {

constexpr const char* fisherRig = "captain_fisher";
// They say nothing from behind.
constexpr std::string_view facialMoves[] = {"yawn",       "stretch", "laugh", "shrug", "nod",
                                            "shake_head", "scratch", "sniff", "show",  "cheer"};

Ref<IsoFieldObject> thingNamed(const std::string& name) {
    auto field = S::di<IsoFieldController>();
    return field ? field->getIsoFieldObjectByName(name) : nullptr;
}

}

void SequencerCommandAction::play(const Value&) {
    IsoActionSequence sequence{.sequenceName = getParameter(1), .performerName = getParameter(0)};
    auto person = thingNamed(getParameter(0)).as<IsoAlive>();
    if (getParameter(1) == "fish") // with a rod in his hands
        sequence.actions.push_back({.actionType = IsoActionType::SwitchRig, .trigger = fisherRig});
    bool sits = getParameter(1) == "sit" || getParameter(1) == "sit_down";
    // Without a free seat nearby the move is played on the spot. The way replaces the whole list,
    // which loses nothing: the rig switch above belongs to "fish", and that never looks for a
    // seat.
    if (auto seat =
            person && (sits || getParameter(1) == "nap") ? IsoSpots::freeSeatNear(*person) : std::nullopt) {
        person->reserveSeat(*seat);
        if (auto before = IsoSpots::beforeSeat(*seat, *person))
            sequence.actions = before->way(person->name, "a seat", {}).actions;
        if (entriesRemains > 0) entriesRemains = INT_MAX; // as with any way
    }
    // Somebody seated counts as seen and so isn't turned on their seat. A missing person counts as
    // seen, too, which keeps the null reference out of the branch below.
    bool isFaceSeen = !person || person->seat() || person->headingToViewer() == person->heading();
    if (!isFaceSeen && std::ranges::find(facialMoves, getParameter(1)) != std::end(facialMoves))
        sequence.actions.push_back(
            {.actionType = IsoActionType::Rotate, .direction = person->headingToViewer()});
    // Comes last, after the rod, the way or the turn. "sit" and "sit_down" both end as "sit_down".
    sequence.actions.push_back(
        {.actionType = IsoActionType::Animate, .trigger = sits ? "sit_down" : getParameter(1)});
    perform(std::move(sequence));
}

void SequencerCommandWalkTo::play(const Value&) {
    auto person = thingNamed(getParameter(0)).as<IsoAlive>();
    auto target = thingNamed(getParameter(1));
    auto spot = person && target ? IsoSpots::freeSpotAt(*target, *person) : std::nullopt;
    // No person, no target and no free spot all end here, so the lines below may use all three.
    if (!spot) return stop();
    if (entriesRemains > 0) entriesRemains = INT_MAX; // a long way never holds up those who talk meanwhile
    auto way = spot->way(person->name, target->name, gait());
    if (!gait().empty()) way.actions[0].direction = NAN; // who runs there has more to do than to turn round
    constexpr float far = 12; // steps along the tiles: it would take them nine seconds
    // At 11 steps they walk as usual, at exactly 12 the way is changed; runners and people outside
    // a conversation keep theirs.
    if (person->isInConversation() && gait().empty() && person->isoDistanceTo(spot->place) >= far)
        DustyWay::take(way, *person, spot->place);
    perform(way);
}

void SequencerCommandTurnTo::play(const Value&) {
    auto person = thingNamed(getParameter(0)).as<IsoAlive>();
    auto target = thingNamed(getParameter(1));
    if (!person || !target) return stop();
    perform({.sequenceName = "turn to " + getParameter(1),
             .performerName = getParameter(0),
             .actions = {
                 {.actionType = IsoActionType::Rotate,
                  .direction = IsoSpots::headingTo(person->isoPosition(), IsoSpots::middleOf(*target))}}});
}

}
