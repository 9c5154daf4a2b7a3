// Silences a sound when its state begins or, beside a group of states, when the group does.
#pragma once

#include "core/game.h"
#include "engine/motion/StateHook.h"

namespace game {

class AnimatorStopSounds : public StateHook {
public:
    std::string soundGroup;

    void onEnter(Animator&, const StateInfo&, int layer) override;
    void onGroupEnter(Animator&, int groupHash) override;
    static void describe(Describe<AnimatorStopSounds>&);

private:
    bool isStateMachine_ = false;
};

}
