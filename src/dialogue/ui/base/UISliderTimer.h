// Counts down on the slider of its node. Who switches the node off ends it without a word.
#pragma once

#include "core/game.h"
#include "engine/base/Action.h"
#include "engine/ui/Slider.h"

namespace game {

class UISliderTimer : public Scriptlet {
public:
    Ref<Slider> slider; // shown meanwhile

    void startCountdown(float duration, Action<> timeoutHandler);

    static void describe(Describe<UISliderTimer>&);

private:
    Steplet count(double duration, Action<> timeoutHandler);
};

}
