// What a state asks of the compensator: when it begins, in each frame of the blend into another one, and at its end.
#pragma once

#include "engine/motion/StateHook.h"
#include "lobby/characters/AnimatorTransformCompensator.h"

namespace game {

enum class CompensatorActionEnumerator {
    None,
    ActivateCompensation,
    Rotare, // by the angle
    Disable,
    Pause,
    Resume,
    Reset
};

class AnimatorTransformCompensatorStateBehaviour : public StateHook {
public:
    struct CompensatorAction {
        CompensatorActionEnumerator action = CompensatorActionEnumerator::None;
        float angle = 0;
        static void describe(Describe<CompensatorAction>&);
    };
    std::vector<CompensatorAction> onEnterActions, onOutTransitionActions, onExitActions;

    void init(Ref<AnimatorTransformCompensator> compensator) { compensator_ = std::move(compensator); }
    void deInit() { compensator_ = {}; }

    void onEnter(Animator&, const StateInfo&, int) override { run(onEnterActions); }
    void onUpdate(Animator& animator, const StateInfo& state, int layer) override;
    void onExit(Animator&, const StateInfo&, int) override { run(onExitActions); }
    static void describe(Describe<AnimatorTransformCompensatorStateBehaviour>&);

private:
    void run(const std::vector<CompensatorAction>& actions);

    Ref<AnimatorTransformCompensator> compensator_;
};

}
