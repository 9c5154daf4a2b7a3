// Moves other things while one is built: each of them gets a trigger of its view's animator.
#pragma once

#include "core/game.h"
#include "engine/base/Describe.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class ParallelAnimatorRunner : public Scriptlet {
public:
    struct ParallelAnimations {
        std::string isoObjectName, triggerName;
        static void describe(Describe<ParallelAnimations>&);
    };
    std::vector<ParallelAnimations> parallelAnimations;

    void startParallelAnimations(); // up to the first thing that has no animator now

    static void describe(Describe<ParallelAnimatorRunner>&);
};

}
