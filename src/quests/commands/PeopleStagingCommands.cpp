/*
 * Brings people of the island in or out, seats them, and saves, restores or changes their state
 * for a cut-scene. The commands look up people in the scene's field by exact name, or take
 * everybody whose name is not listed. Entering and leaving end through the person's callback,
 * while seating, saving, loading and changing a state do not wait. Saving and loading are tied
 * together by a shared prefix for their keys in the preferences.
 */
#include "quests/commands/PeopleStagingCommands.h"

#include "core/json/FieldJson.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/util/StringTools.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "engine/scene/Scenes.h"
#include "lobby/life/DustyWay.h"
#include "lobby/objects/IsoFieldController.h"
#include "lobby/objects/IsoSpots.h"
#include "quests/commands/CircleBlackOutController.h"

namespace game {

DESCRIBE(SequencerCommandEnableCharacter) { d.base<SequencerCommand>(); }
DESCRIBE(SequencerCommandComes) { d.base<SequencerCommandEnableCharacter>(); }
DESCRIBE(SequencerCommandSitsAt) { d.base<SequencerCommand>(); }
DESCRIBE(SequencerCommandLeaves) { d.base<SequencerCommandEnableCharacter>(); }
DESCRIBE(SequencerCommandDisableCharactersExcept) { d.base<SequencerCommand>(); }
DESCRIBE(SequencerCommandSaveCharactersExcept) { d.base<SequencerCommand>(); }
DESCRIBE(SequencerCommandLoadCharactersExcept) { d.base<SequencerCommand>(); }
DESCRIBE(SequencerCommandChangeIsoAliveState) { d.base<SequencerCommand>(); }

namespace {

// Empty entries in the list are passed over. Without a field or a match the result is empty, so
// callers must check it.
Ref<IsoAlive> personNamed(const std::string& name) {
    auto field = S::di<IsoFieldController>();
    if (!field) return {};
    auto& people = field->isoAlives();
    auto found = std::ranges::find_if(people, [&](auto& one) { return one && one->name == name; });
    return found == people.end() ? Ref<IsoAlive>() : *found;
}

// The result is a list of its own, so callers can drop entries without touching the field. With no
// names given it holds everybody.
std::vector<Ref<IsoAlive>> allExcept(const std::vector<std::string>& names) {
    std::vector<Ref<IsoAlive>> others;
    if (auto field = S::di<IsoFieldController>())
        for (auto& person : field->isoAlives())
            if (person && std::ranges::find(names, person->name) == names.end()) others.push_back(person);
    return others;
}

}

void SequencerCommandEnableCharacter::play(const Value&) {
    auto person = personNamed(getParameter(0));
    Action<> done{this, [this] { stop(); }};
    if (!person) return stop();
    // Derived commands fix the direction by overriding comes(), so this one method serves for
    // coming and leaving.
    if (!comes()) return person->disableCharacter(done);
    auto x = Text::parse<int>(getParameter(2)), y = Text::parse<int>(getParameter(3));
    auto angle = StringTools::floatTryParse(getParameter(4));
    // The tile counts only if all three numbers can be read: "panda,true,7,4,90" goes to tile 7,4
    // with angle 90, while "panda,true,7,4" lacks the angle and uses the call without a place.
    if (x && y && angle)
        person->enableCharacter(*x, *y, *angle, done);
    else
        person->enableCharacter(done);
}

// The second parameter is a place here, not a yes or no; the override of comes() keeps the base
// class from reading "pier" as one. If the place, the person or a free spot is missing, the base
// class takes over, and it also ends the command when there is no such person.
void SequencerCommandComes::play(const Value& customParam) {
    auto field = S::di<IsoFieldController>();
    auto place = field ? field->getIsoFieldObjectByName(getParameter(1)) : nullptr;
    auto person = personNamed(getParameter(0));
    auto spot = place && person ? IsoSpots::freeSpotAt(*place, *person) : std::nullopt;
    if (!spot) return SequencerCommandEnableCharacter::play(customParam);
    TileLight tile = FieldTiles::tileAt(spot->place);
    person->enableCharacter(tile.x, tile.y, spot->looks, {this, [this] { stop(); }});
}

void SequencerCommandSitsAt::play(const Value&) {
    auto field = S::di<IsoFieldController>();
    auto thing = field ? field->getIsoFieldObjectByName(getParameter(1)) : nullptr;
    auto person = personNamed(getParameter(0));
    auto seat = thing && person ? IsoSpots::freeSeatAt(*thing, *person) : std::nullopt;
    // The seat found may be the one the person already has. Places are compared with a tolerance,
    // so 0.05 apart is the same seat and 0.1 is not. Somebody who is there and sits on it is left
    // alone.
    bool sitsThere = seat && person->seat() && distance(person->seat()->place, seat->place) < 0.1f;
    if (sitsThere && person->isCharacterEnabled()) return stop();
    auto before = seat ? IsoSpots::beforeSeat(*seat, *person) : std::nullopt;
    // The script goes on from here; what follows is not waited for, and so gets empty callbacks.
    stop();
    if (!before) return;
    if (person->isCharacterEnabled() &&
        !Scenes::find<CircleBlackOutController>()) { // in the dark nobody sees them
        // Dust rises where the person leaves and where they appear. This has to come before
        // enableCharacter(), which moves them and so changes isoPosition().
        DustyWay::raiseDust(person->isoPosition());
        DustyWay::raiseDust(before->place);
    }
    TileLight tile = FieldTiles::tileAt(before->place);
    // The person is first put in front of the seat, then the seat is reserved, and the sitting
    // itself is an animation started by the trigger "sit".
    person->enableCharacter(tile.x, tile.y, before->looks, {});
    person->reserveSeat(*seat);
    person->doActionSequence({.sequenceName = "sit at " + thing->name,
                              .performerName = person->name,
                              .actions = {{.actionType = IsoActionType::Animate, .trigger = "sit"}}},
                             {}, {});
}

void SequencerCommandDisableCharactersExcept::play(const Value&) {
    auto others = allExcept(parameters());
    // Those who are away already are dropped first. If nobody is left to go, no callback would
    // come, so the command ends right here.
    std::erase_if(others, [](auto& person) { return !person->isCharacterEnabled(); });
    if (others.empty()) return stop();
    for (auto& person : others) person->disableCharacter({this, [this] { stop(); }});
}

void SequencerCommandSaveCharactersExcept::play(const Value&) {
    stop();
    auto prefs = D::i<PersistentPrefsManager>();
    if (!prefs) return;
    for (auto& person : allExcept(parameters())) {
        StateSave state = person->getCurrentState();
        // The state is stored as JSON text under the prefix and the name, "STATE_panda" for
        // instance. Saving again replaces the earlier state.
        prefs->set(prefsPrefix + person->name,
                   FieldJson::write(engine::fieldType<StateSave>(), &state).toString());
    }
}

void SequencerCommandLoadCharactersExcept::play(const Value&) {
    stop();
    auto prefs = D::i<PersistentPrefsManager>();
    if (!prefs) return;
    for (auto& person : allExcept(parameters())) {
        std::string stored = prefs->get(SequencerCommandSaveCharactersExcept::prefsPrefix + person->name);
        // Somebody without a saved state stays as they are. The entry is not removed after
        // reading, so the same state can be loaded again.
        if (stored.empty()) continue;
        StateSave state;
        FieldJson::read(engine::fieldType<StateSave>(), &state, JSONNode::parse(stored));
        person->setState(state, {});
    }
}

void SequencerCommandChangeIsoAliveState::play(const Value&) {
    // Without a third parameter -1 is passed on as the number. An unknown person changes nothing,
    // and the script goes on.
    if (auto person = personNamed(getParameter(0)))
        person->setState(getParameter(1), getParameterAsFloat(2, -1));
    stop();
}

}
