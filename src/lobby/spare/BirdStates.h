// What a bird does as it changes from one state to the next.
#pragma once

#include "core/game.h"
#include "engine/motion/StateHook.h"

namespace game {

// A sitting bird: now it eats, now it takes off.
class BirdEatStateMachine : public StateHook {
public:
    void onEnter(Animator& animator, const StateInfo&, int) override;
    static void describe(Describe<BirdEatStateMachine>&);
};

// After it has taken off it flies out of the picture.
class BirdLiftStateMachine : public StateHook {
public:
    void onExit(Animator& animator, const StateInfo&, int) override;
    static void describe(Describe<BirdLiftStateMachine>&);
};

}
