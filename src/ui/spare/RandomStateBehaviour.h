// Beside states of an animator: what comes next is left to chance, never the same twice in a row.
#pragma once

#include "core/game.h"
#include "engine/motion/StateHook.h"
#include "engine/motion/Tween.h"

namespace game {

// Writes one of some numbers into a parameter of the animator.
class RandomStateBehaviour : public StateHook {
public:
    std::string randomIntParameterName;
    std::vector<int> randomIntValues;
    bool applyOnStateEnter = false, applyOnStateMachineEnter = false;
    bool resetToDefaultOnStateEnter = false, resetToDefaultOnStateMachineEnter = false,
         resetToDefaultOnStateExit = false, resetToDefaultOnStateMachineExit = false;
    int defaultValue = 0;
    float minDelay = 0, maxDelay = 0; // seconds of game time; 0: at once

    void onEnter(Animator& animator, const StateInfo& state, int layer) override;
    void onExit(Animator& animator, const StateInfo& state, int layer) override;
    void onGroupEnter(Animator& animator, int groupHash) override;
    void onGroupExit(Animator& animator, int groupHash) override;
    void onDestroy() override { delayed_.cancel(); }
    static void describe(Describe<RandomStateBehaviour>&);

private:
    void tryApply(Animator& animator);
    void apply(Animator& animator);

    int last_ = -1; // index of the value
    int enteredStateHash_ = 0, enteredGroupHash_ = 0;
    Tween delayed_;
};

// Sets one of the triggers "rand0", "rand1" and so on when its state has played so many times.
class RandomTrigger : public StateHook {
public:
    int maxRandomNumber = 0; // the last one
    int idlePeriod = 1;      // 0: at once

    void onEnter(Animator& animator, const StateInfo& state, int layer) override;
    void onUpdate(Animator& animator, const StateInfo& state, int layer) override;
    static void describe(Describe<RandomTrigger>&);

private:
    void set(Animator& animator);

    int lastUsedRandom_ = -1;
    bool triggerIsSet_ = false;
};

}
