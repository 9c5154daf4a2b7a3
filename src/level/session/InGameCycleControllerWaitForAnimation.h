// On a state of an animator: the board counts as busy until it has played once.
#pragma once

#include "core/game.h"
#include "engine/motion/StateHook.h"

namespace game {

class InGameCycleControllerWaitForAnimation : public StateHook {
public:
    void onEnter(Animator& animator, const StateInfo& state, int layer) override;
    static void describe(Describe<InGameCycleControllerWaitForAnimation>&);
};

}
