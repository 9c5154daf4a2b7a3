/*
 * Finds, loads, builds and unloads the states of an object on the field. A state is known by its
 * name or by its index in stateList(), and a current index outside the list means that there is no
 * state. Questions go through currentStateSilent(), which loads nothing, while currentState()
 * loads the state if it has to.
 */
#include "lobby/objects/AbstractIsoStaticObject.h"

#include "core/log/DebugConsole.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/assets/Assets.h"
#include "engine/draw/Skeleton.h"
#include "lobby/states/IImageSelectUI.h"

namespace game {

DESCRIBE(AbstractIsoStaticObject) {
    d.base<IsoFieldObject>();
    d.field("hideOthersOnCustomize", &AbstractIsoStaticObject::hideOthersOnCustomize);
    d.field("spineObjName", &AbstractIsoStaticObject::spineObjName);
    d.field("spineAnimationName", &AbstractIsoStaticObject::spineAnimationName);
}

const StateOfISO* AbstractIsoStaticObject::currentStateSilent() const {
    int ind = currentStateInd();
    // The result points into the list itself, which lets the loops below tell the current state by
    // its address.
    return ind >= 0 && ind < int(stateList().size()) ? &stateList()[size_t(ind)] : nullptr;
}

StateOfISO* AbstractIsoStaticObject::currentState() {
    // The cast only takes away the const that the shared lookup added; the object isn't const
    // here.
    auto* state = const_cast<StateOfISO*>(currentStateSilent());
    if (state && !state->isLoaded()) state->load(node(), true);
    return state;
}

bool AbstractIsoStaticObject::playSkeleton(const std::string& look, Action<> done) {
    auto blueprint = spineObjName.empty() ? nullptr : Assets::load<SceneNode>(spineObjName);
    // False means that nothing plays and done will never be called, so the caller has to go on by
    // itself.
    if (!blueprint || !blueprint->get<Skeleton>()) return false;
    auto copy = instantiate(blueprint, buildingObjectPos ? buildingObjectPos : node());
    auto skeleton = copy->get<Skeleton>();
    skeleton->setSkin(look);
    skeleton->set(0, spineAnimationName, false);
    // The copy lives for one run of the animation, which isn't looped, and is gone before done is
    // called.
    skeleton->completed().add({this, [copy, done = std::move(done)](const TrackEntry&) {
                                   destroy(copy);
                                   done();
                               }});
    return true;
}

Ref<AbstractIsoStaticObject> AbstractIsoStaticObject::topParent() {
    // An object without a parent is its own top. The parents must not form a ring, or this would
    // not end.
    Ref<AbstractIsoStaticObject> top = this;
    while (top->compositeParent) top = top->compositeParent;
    return top;
}

int AbstractIsoStaticObject::indexOfState(const std::string& stateName) const {
    auto state = std::ranges::find(stateList(), stateName, &StateOfISO::name);
    // Of two states with the same name the first is found; -1 stands for none.
    return state == stateList().end() ? -1 : int(state - stateList().begin());
}

bool AbstractIsoStaticObject::setStateByInd(int ind, bool enable) {
    if (ind < 0 || ind >= int(stateList().size())) return false;
    setState(ind, enable);
    return true;
}

bool AbstractIsoStaticObject::startBuilding(const std::string& stateName, float overrideDuration,
                                            OnBuildStarted onBuildStarted) {
    int ind = indexOfState(stateName);
    if (ind < 0) {
        DebugConsole::log("Attempt to build non existing state\nobject: " + name + "\nstate: " + stateName,
                          LogType::Error);
        return false;
    }
    // The state must be set first, because showBuildingView() isn't told which one is to be built.
    setBuildState(ind);
    showBuildingView(false, overrideDuration, std::move(onBuildStarted));
    return true;
}

std::optional<AbstractIsoStaticObject::BuildModification> AbstractIsoStaticObject::getBuildModification(
    const std::string& stateName, bool isBuilding) const {
    int ind = indexOfState(stateName);
    // An unknown name gives no result at all, not one with an empty cost.
    if (ind < 0) return {};
    return BuildModification{getStateModifications(stateName, isBuilding), stateList()[size_t(ind)].cost};
}

void AbstractIsoStaticObject::showImageSelectUI() {
    // A handler, where one is set, replaces the scene's panel.
    if (selectUIShowRequestHandler)
        selectUIShowRequestHandler(this);
    else if (auto panel = S::di<IImageSelectUI>())
        panel->show(name, 0, {});
}

void AbstractIsoStaticObject::loadAllSelectableStates() {
    for (StateOfISO& state : stateList()) {
        if (!state.isSelectableByPlayer) continue;
        state.load(node(), false);
        // The others are loaded but disabled, so that they are at hand while only the current one
        // is left as it is.
        if (&state != currentStateSilent()) state.disable();
    }
}

// Spares the current state unless withCurrent is true; loadMainState() can then bring it back.
void AbstractIsoStaticObject::unloadUselessStates(bool withCurrent) {
    for (StateOfISO& state : stateList())
        if (withCurrent || &state != currentStateSilent()) state.unload();
}

// A hidden thing stays hidden when its view comes back.
void AbstractIsoStaticObject::loadMainState() {
    // The silent lookup wouldn't do here, as this call is what loads the state.
    StateOfISO* state = currentState();
    if (state && state->view && isHidden()) state->view->setAlpha(0);
}

bool AbstractIsoStaticObject::isInteractableByClick() const {
    // Without a current state the answer is no, here and in the three questions below; such an
    // object takes no tiles either.
    auto* state = currentStateSilent();
    return state && state->isInteractableByClick;
}

bool AbstractIsoStaticObject::isInteractableByHold() const {
    auto* state = currentStateSilent();
    return state && state->isInteractableByHold;
}

bool AbstractIsoStaticObject::isInteractableByIdle() const {
    auto* state = currentStateSilent();
    return state && state->isInteractableByIdle;
}

bool AbstractIsoStaticObject::occupyTiles() const {
    auto* state = currentStateSilent();
    return state && state->occupyTiles;
}

StateSave AbstractIsoStaticObject::getCurrentState() const {
    // The save holds the index and not the name, so putting the states in another order changes
    // what older saves mean.
    return {.objectName = name, .objectStateInd = currentStateInd()};
}

}
