// Lets a state be heard for as long as it lasts. While the game's time stands still it is silent; then it starts again.
#pragma once

#include "core/game.h"
#include "engine/motion/StateHook.h"

namespace game {

class AnimatorPlaySound : public StateHook {
public:
    std::string soundEvent;

    void onEnter(Animator&, const StateInfo&, int layer) override;
    void onUpdate(Animator&, const StateInfo&, int layer) override;
    void onExit(Animator&, const StateInfo&, int layer) override;
    static void describe(Describe<AnimatorPlaySound>&);

private:
    double lastTimeScale_ = 1;
};

}
