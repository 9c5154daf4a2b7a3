/*
 * Sends lists of orders to a compensator at three moments of an animator's state: on entry, in
 * updates while the animator blends to a different state, and on exit. The lists are filled
 * through the described fields. The compensator comes with init() and goes with deInit(); without
 * one the lists have no effect.
 */
#include "lobby/characters/AnimatorTransformCompensatorStateBehaviour.h"

#include "engine/motion/Animator.h"

namespace game {

DESCRIBE_ENUM(CompensatorActionEnumerator, None, ActivateCompensation, Rotare, Disable, Pause, Resume, Reset);

DESCRIBE(AnimatorTransformCompensatorStateBehaviour::CompensatorAction) {
    d.field("action", &AnimatorTransformCompensatorStateBehaviour::CompensatorAction::action);
    d.field("angle", &AnimatorTransformCompensatorStateBehaviour::CompensatorAction::angle);
}
DESCRIBE(AnimatorTransformCompensatorStateBehaviour) {
    using Behaviour = AnimatorTransformCompensatorStateBehaviour;
    d.base<StateHook>();
    d.field("onEnterActions", &Behaviour::onEnterActions);
    d.field("onOutTransitionActions", &Behaviour::onOutTransitionActions);
    d.field("onExitActions", &Behaviour::onExitActions);
}

void AnimatorTransformCompensatorStateBehaviour::onUpdate(Animator& animator, const StateInfo& state, int) {
    // A blend from the state into itself has the same hash and doesn't count. The list runs again
    // in each update of the blend, so a Rotare in it calls doRotation() every time with the same
    // angle.
    if (animator.inTransition() && animator.nextState().hash != state.hash) run(onOutTransitionActions);
}

void AnimatorTransformCompensatorStateBehaviour::run(const std::vector<CompensatorAction>& actions) {
    using enum CompensatorActionEnumerator;
    for (auto& [action, angle] : actions) {
        // Tested before each action, so the rest of a list is dropped once the reference is empty.
        if (!compensator_) return;
        switch (action) {
        case None:
            break;
        case ActivateCompensation:
            compensator_->activateCompensation();
            break;
        case Rotare:
            compensator_->doRotation(angle);
            break;
        case Disable:
            compensator_->disableCompensator();
            break;
        case Pause:
            compensator_->pauseCompensator();
            break;
        case Resume:
            compensator_->resumeCompensator();
            break;
        case Reset:
            compensator_->resetCompensationPositions();
            break;
        }
    }
}

}
