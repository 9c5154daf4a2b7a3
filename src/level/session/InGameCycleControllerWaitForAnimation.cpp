/*
 * On entering an animator state, passes the length of that state to the scene's session as
 * confirmed activity; without a session nothing happens.
 */
#include "level/session/InGameCycleControllerWaitForAnimation.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/motion/StateInfo.h"
#include "level/board/AbstractInGameCycleController.h"

namespace game {

DESCRIBE(InGameCycleControllerWaitForAnimation) { d.base<StateHook>(); }

void InGameCycleControllerWaitForAnimation::onEnter(Animator&, const StateInfo& state, int) {
    if (auto session = S::di<AbstractInGameCycleController>()) session->confirmActivityFor(state.length);
}

}
