// The game's speed in steps of 0.1, or as it is typed.
#pragma once

#include "engine/ui/InputField.h"
#include "tools/debug/BaseDebugTool.h"

namespace game {

class TimeScaleChanger : public BaseDebugTool {
public:
    static constexpr float maxTimeScale = 5, minTimeScale = 0;
    Ref<Label> timeScaleText;

    void increaseTimeScale() { activateTool({this, &TimeScaleChanger::increaseTimeScaleAction}); }
    void decreaseTimeScale() { activateTool({this, &TimeScaleChanger::decreaseTimeScaleAction}); }
    void increaseTimeScaleAction() { change(0.1f); }
    void decreaseTimeScaleAction() { change(-0.1f); }
    void setTimeScale(const Ref<InputField>& inputField); // what is no number changes nothing
    void updateUI();

    void completeAction() override;
    void onStart() override;
    static void describe(Describe<TimeScaleChanger>&);

private:
    void change(float step);

    float currentTimeScale_ = 1;
};

}
