#pragma once

#include "core/game.h"
#include "engine/motion/StateHook.h"

namespace game {

// On a state of an animator: the board counts as busy until it has played once.
class InGameCycleControllerWaitForAnimation : public StateHook {
public:
    void onEnter(Animator& animator, const StateInfo& state, int layer) override;
    static void describe(Describe<InGameCycleControllerWaitForAnimation>&);
};

}
