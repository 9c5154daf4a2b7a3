// On a state of a building site's animator: the build is done when the state has played, or after a time of its own.
#pragma once

#include "core/game.h"
#include "engine/motion/StateHook.h"

namespace game {

class BuildingObjectStateMachineBehaviour : public StateHook {
public:
    float completingTime = -1; // seconds; below 0: at the end of the state

    void onEnter(Animator& animator, const StateInfo& state, int layer) override;
    void onExit(Animator& animator, const StateInfo& state, int layer) override;
    static void describe(Describe<BuildingObjectStateMachineBehaviour>&);
};

}
