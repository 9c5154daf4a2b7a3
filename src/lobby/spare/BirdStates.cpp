/*
 * Picks a sitting bird's next move at random, and slides the bird along x once it leaves its lift
 * state.
 */
#include "lobby/spare/BirdStates.h"

#include "engine/base/Random.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"

namespace game {

DESCRIBE(BirdEatStateMachine) { d.base<StateHook>(); }
DESCRIBE(BirdLiftStateMachine) { d.base<StateHook>(); }

void BirdEatStateMachine::onEnter(Animator& animator, const StateInfo&, int) {
    static Random chance; // of its own: boards and rewards don't depend on birds
    // Any number but 0 makes it lift; 0 makes it eat.
    animator.setTrigger(chance.range(0, 2) ? "lift" : "eat");
}

void BirdLiftStateMachine::onExit(Animator& animator, const StateInfo&, int) {
    Tween::moveX(animator.node(), 30, 5).ease(Ease::InOutSine);
}

}
