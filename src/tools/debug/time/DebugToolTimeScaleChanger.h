// How fast the game runs. While a window is open nothing changes it.
#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "tools/debug/BaseDebugComponent.h"

namespace game {

class DebugToolTimeScaleChanger : public BaseDebugComponent {
public:
    Ref<Button> setZeroButton, setOneButton, setTwoButton;
    Ref<Slider> timeScaleValue;
    Ref<Label> currentScale;

    void setZero() { setTimeScale(0); }
    void setOne() { setTimeScale(1); }
    void setTwo() { setTimeScale(2); }
    void onTimeScaleChanged(float newValue) { setTimeScale(newValue); }
    void setTimeScale(float value);

    void onFrame() override;
    static void describe(Describe<DebugToolTimeScaleChanger>&);

protected:
    void init() override;

private:
    bool isTold_ = true; // a dragged slider is one act
};

}
