// Tells when an animator has come into the state that it stands beside, and when it leaves it.
#pragma once

#include "core/game.h"
#include "engine/base/Event.h"
#include "engine/motion/StateHook.h"

namespace game {

class AnimStateEventBehaviour : public StateHook {
public:
    bool isLooped = false; // it goes on until somebody ends it
    Event<Ref<AnimStateEventBehaviour>> stateEntered,
        stateExited; // the first when no blend hides it any more

    void onEnter(Animator&, const StateInfo&, int layer) override;
    void onUpdate(Animator&, const StateInfo&, int layer) override;
    void onExit(Animator&, const StateInfo&, int layer) override;
    static void describe(Describe<AnimStateEventBehaviour>&);

private:
    bool sendEventAfterTransition_ = false;
};

// The same for a group of states.
class AnimSubMachineEventBehaviour : public StateHook {
public:
    bool isIdleSubTree = false, hasLoopedState = true;
    Event<Ref<AnimSubMachineEventBehaviour>> subMachineEntered, subMachineExited;

    void onGroupEnter(Animator&, int) override { subMachineEntered.raise(this); }
    void onGroupExit(Animator&, int) override { subMachineExited.raise(this); }
    static void describe(Describe<AnimSubMachineEventBehaviour>&);
};

}
