// Keeps the board alive while the player thinks: now and then one block stirs, bonuses more often. Goes on the session's node.
#pragma once

#include "engine/base/Random.h"
#include "level/session/FMInGameCycleController.h"

namespace game {

class IdleAnimationManager : public Scriptlet {
public:
    float shortestBreak = 1, longestBreak = 2.5f; // seconds

    void onFrame() override;
    static void describe(Describe<IdleAnimationManager>&);

private:
    Ref<Block> choose();

    double next_ = 0;  // game time
    Random chance_{1}; // its own, so that pictures change no game
};

}
