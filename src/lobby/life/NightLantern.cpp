/*
 * Compares, frame by frame, the view state a person's rig is in with the one that the hour, their
 * moves and their seat ask for, and calls setState() only where the two differ.
 */
#include "lobby/life/NightLantern.h"

#include "core/ports/IDayTime.h"
#include "core/registry/SceneComponentProvider.h"
#include "lobby/objects/IsoAlive.h"

namespace game {

DESCRIBE(NightLantern) { d.base<Scriptlet>(); }

void NightLantern::onFrame() {
    auto time = S::di<IDayTime>();
    auto person = node()->get<IsoAlive>();
    auto rig = person->currentAnimRig();
    if (!rig || !rig->isActive()) return;
    auto state = rig->animator->state();
    bool hasFreeHands = rig->isIdle() || state.is("walk") || state.is("run");
    bool carries = time && !time->isDay() && hasFreeHands && !person->seat();
    bool isCarrying = rig->currentState() && rig->currentState()->stateName == "Lantern";
    // A rig without a "Lantern" view state stays as it is.
    if (carries == isCarrying ||
        !std::ranges::count(rig->viewStatesList, "Lantern", &IsoAliveViewState::stateName))
        return;
    person->setState(carries ? "Lantern" : "Idle", -1);
}

}
