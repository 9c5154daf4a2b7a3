// Plays one of its clips now and then, as long as nothing else wants the player's attention.
#pragma once

#include "core/game.h"
#include "engine/base/Random.h"
#include "engine/motion/Animator.h"

namespace game {

class SparkController : public Scriptlet {
public:
    int minSeconds = 3, maxSeconds = 6; // whole seconds between two; the last isn't reached
    std::vector<Ref<Clip>> sparkAnimations;
    Ref<Animator> sparkAnimator; // has a state for each clip, named like it

    void onEnable() override { startSteplet(sparkle()); }
    static void describe(Describe<SparkController>&);

private:
    Steplet sparkle();

    static inline Random chance_{1}; // of decoration alone
};

}
