/*
 * Carries out cut-scene directions on the island: changing and remembering the looks of things,
 * switching day and night, waiting until a place is in view, and enabling or disabling the
 * IsoWorld. Commands for things find them through thingNamed and announce lasting changes with
 * tell. RememberState and ApplyRememberedState are tied together by the prefs, under a shared
 * prefix and the thing's name. A change of light ends its command through the event of the light
 * controller.
 */
#include "quests/commands/IslandCommands.h"

#include "core/eventbus/GameEvents.h"
#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "dialogue/DialogueLua.h"
#include "engine/draw/IsoWorld.h"
#include "engine/scene/Scenes.h"
#include "lobby/camera/CameraController.h"
#include "lobby/light/FXController.h"
#include "lobby/objects/CompositeIsoStaticObject.h"
#include "lobby/objects/IsoFieldController.h"
#include "lobby/objects/IsoSaveManager.h"
#include "lobby/save/IsoModelUserData.h"
#include "quests/commands/Events.h"

namespace game {

DESCRIBE(SequencerCommandSetTile) { d.base<SequencerCommand>(); }
DESCRIBE(SequencerCommandRememberState) { d.base<SequencerCommand>(); }
DESCRIBE(SequencerCommandApplyRememberedState) { d.base<SequencerCommand>(); }
DESCRIBE(SequencerCommandSwitchDayTime) { d.base<ExtendedSequencerCommand>(); }
DESCRIBE(SequencerCommandNight) { d.base<SequencerCommandSwitchDayTime>(); }
DESCRIBE(SequencerCommandDay) { d.base<SequencerCommandSwitchDayTime>(); }
DESCRIBE(SequencerCommandWaitForVisibility) { d.base<ExtendedSequencerCommand>(); }
DESCRIBE(SequencerCommandSortIsoObjects) { d.base<SequencerCommand>(); }

namespace {

// Also empty when the object of that name is of another type, so callers need just one check for a
// missing name, field or thing.
Ref<AbstractIsoStaticObject> thingNamed(const std::string& name) {
    auto field = name.empty() ? nullptr : S::di<IsoFieldController>();
    return field ? field->getIsoFieldObjectByName(name).as<AbstractIsoStaticObject>() : nullptr;
}

// A look that was only shown doesn't count, what a conversation has yet to save does. Empty: nothing is known of it.
std::string savedStateOf(const Ref<AbstractIsoStaticObject>& thing) {
    auto saves = S::di<IsoSaveManager>();
    if (saves && saves->isWaiting(thing)) return thing->currentStateSilent()->name;
    auto group = thing.as<CompositeIsoStaticObject>(); // its parts are what is saved
    // The first part stands for the whole group. The call is recursive, so a part that is itself a
    // group is resolved the same way.
    if (group && !group->groupObjects.empty()) return savedStateOf(group->groupObjects[0]);
    auto data = thing->model() ? thing->model()->isoUserData() : nullptr;
    // A stored name wins; the index is used just when there is data without a name.
    if (!data || !data->stateName().empty()) return data ? data->stateName() : "";
    auto& states = thing->stateList();
    // The cast turns a negative index into a huge number, so one comparison rejects it too: with 3
    // states 0 to 2 pass, while -1 and 3 give an empty name.
    return size_t(data->stateInd()) < states.size() ? states[size_t(data->stateInd())].name : "";
}

void tell(const std::string& thing, const std::string& state) {
    TileSet news;
    news.isoObjectName = thing;
    news.isoObjectStateName = state;
    notify(news);
}

}

void SequencerCommandSetTile::play(const Value&) {
    stop();
    auto thing = thingNamed(getParameter(0));
    if (!thing) return;
    std::string state = getParameter(1);
    // The keyword is replaced by the saved look. If nothing is known of that, the thing is left as
    // it is.
    if (state == currentState) state = savedStateOf(thing);
    if (state.empty()) return;
    // A look for show is set on the thing directly. A lasting one goes through the field
    // controller and is announced just when that reports success.
    if (getParameterAsBool(2))
        thing->setStateByName(state, true);
    else if (S::di<IsoFieldController>()->changeIsoStaticObjectState(thing->name, state))
        tell(thing->name, state);
}

void SequencerCommandRememberState::play(const Value&) {
    stop();
    if (getParameter(0).empty())
        return DebugConsole::log("SequencerCommandRememberState :: Empty objName ", LogType::Error);
    auto thing = thingNamed(getParameter(0));
    auto prefs = D::i<PersistentPrefsManager>();
    // Without a current state nothing is written, and what was remembered earlier stays.
    if (thing && prefs && thing->currentStateSilent())
        prefs->set(prefsPrefix + thing->name, thing->currentStateSilent()->name);
}

void SequencerCommandApplyRememberedState::play(const Value&) {
    std::string name = getParameter(0);
    // Logs and also ends the command, so an early return through it leaves no cut-scene waiting.
    auto refuse = [this](const std::string& why) {
        DebugConsole::log("SequencerCommandApplyRememberedState :: " + why, LogType::Error);
        stop();
    };
    if (name.empty()) return refuse("Empty objName");
    auto prefs = D::i<PersistentPrefsManager>();
    std::string state = prefs ? prefs->get(SequencerCommandRememberState::prefsPrefix + name) : "";
    if (state.empty()) return refuse("No remembered state for object " + name);
    auto thing = thingNamed(name);
    if (!thing) return stop();
    // Once building is accepted, the command stays open until the callback; a refusal has to end
    // it here.
    if (!S::di<IsoFieldController>()->buildIsoStaticState(thing, state, -1, {this, [this] { stop(); }}))
        return refuse("Unable to build " + name + "." + state);
    // Told as soon as the build is accepted, without waiting for the callback.
    tell(name, state);
}

void SequencerCommandSwitchDayTime::change(bool toNight, double seconds) {
    toNight_ = toNight;
    // Set before the light is looked up, so the story's variable changes even in a scene without
    // an FXController.
    DialogueLua::setVariable(FXController::toldVariableName, toNight ? "night" : "day");
    light_ = S::di<IDayTime>();
    auto light = light_.as<FXController>();
    if (!light) return stop();
    // Listens before starting the change, in case the event comes during the call itself.
    listen(toNight ? light->nightStarted : light->dayStarted,
           {this, &SequencerCommandSwitchDayTime::onChanged});
    toNight ? light->setNight(seconds) : light->setDay(seconds);
}

void SequencerCommandSwitchDayTime::forceComplete() {
    // Asks for the same change again in 0 seconds. The stop() below then ends the command without
    // relying on the event.
    if (auto light = light_.as<FXController>()) toNight_ ? light->setNight(0) : light->setDay(0);
    stop();
}

void SequencerCommandWaitForVisibility::play(const Value&) {
    auto world = Scenes::find<IsoWorld>();
    if (!world || !S::di<CameraController>()) return stop();
    point_ = world->toScreen({getParameterAsFloat(0), getParameterAsFloat(1), 0});
    // The margin is given in tiles but compared on the screen, so it becomes the length there of
    // that many tiles along x. Taking away the origin's place keeps an offset of the world out of
    // it.
    margin_ = (world->toScreen({getParameterAsFloat(2), 0, 0}) - world->toScreen({})).length();
}

void SequencerCommandWaitForVisibility::onFrame() {
    auto camera = S::di<CameraController>();
    // Frames may also come while the command isn't playing, when point_ and margin_ say nothing.
    if (!isPlaying()) return;
    if (!camera) return stop();
    Bounds seen = camera->viewBox();
    // The view is widened by the margin on its four sides: if it spans x from 0 to 100 and the
    // margin is 10, a point at 108 still counts.
    bool isSeen = point_.x >= seen.min.x - margin_ && point_.x <= seen.max.x + margin_ &&
                  point_.y >= seen.min.y - margin_ && point_.y <= seen.max.y + margin_;
    if (isSeen) stop();
}

void SequencerCommandSortIsoObjects::play(const Value&) {
    // Inactive worlds are searched too, so that one can be found to be enabled again. No parameter
    // enables it, and a text other than "true" disables it.
    if (auto world = Scenes::find<IsoWorld>(Inactive::Include))
        world->setEnabled(getParameter(0, "true") == "true");
    stop();
}

}
