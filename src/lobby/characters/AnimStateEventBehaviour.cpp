/*
 * Turns an animator's state callbacks into events. Entering only arms a flag; the first update
 * without a transition on that layer clears it and raises stateEntered, so this comes once per
 * entry.
 */
#include "lobby/characters/AnimStateEventBehaviour.h"

#include "engine/motion/Animator.h"

namespace game {

DESCRIBE(AnimStateEventBehaviour) {
    d.base<StateHook>();
    d.field("isLooped", &AnimStateEventBehaviour::isLooped);
}
DESCRIBE(AnimSubMachineEventBehaviour) {
    d.base<StateHook>();
    d.field("isIdleSubTree", &AnimSubMachineEventBehaviour::isIdleSubTree);
    d.field("hasLoopedState", &AnimSubMachineEventBehaviour::hasLoopedState);
}

void AnimStateEventBehaviour::onEnter(Animator&, const StateInfo&, int) { sendEventAfterTransition_ = true; }

void AnimStateEventBehaviour::onUpdate(Animator& animator, const StateInfo&, int layer) {
    if (sendEventAfterTransition_ && !animator.inTransition(layer)) {
        sendEventAfterTransition_ = false;
        stateEntered.raise(this);
    }
}

// Raised even if the state is left during its blend, so it can come without a stateEntered before
// it.
void AnimStateEventBehaviour::onExit(Animator&, const StateInfo&, int) { stateExited.raise(this); }

}
