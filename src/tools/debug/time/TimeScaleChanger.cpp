#include "tools/debug/time/TimeScaleChanger.h"

#include "engine/base/Text.h"
#include "tools/debug/time/GameSpeed.h"

namespace game {

DESCRIBE(TimeScaleChanger) {
    d.base<BaseDebugTool>();
    d.field("timeScaleText", &TimeScaleChanger::timeScaleText);
    d.call("IncreaseTimeScale", &TimeScaleChanger::increaseTimeScale);
    d.call("DecreaseTimeScale", &TimeScaleChanger::decreaseTimeScale);
}

void TimeScaleChanger::onStart() {
    currentTimeScale_ = GameSpeed::factor();
    updateUI();
}

void TimeScaleChanger::change(float step) {
    currentTimeScale_ = std::clamp(GameSpeed::factor() + step, minTimeScale, maxTimeScale);
    completeAction();
}

void TimeScaleChanger::setTimeScale(const Ref<InputField>& inputField) {
    auto value = Text::parse<float>(inputField->text());
    if (!value || !std::isfinite(*value)) return;
    currentTimeScale_ = std::clamp(*value, minTimeScale, maxTimeScale);
    completeAction();
}

void TimeScaleChanger::updateUI() {
    if (timeScaleText) timeScaleText->text = Text::toText(currentTimeScale_, "0.##");
}

void TimeScaleChanger::completeAction() {
    updateUI();
    GameSpeed::set(currentTimeScale_);
    BaseDebugTool::completeAction();
}

}
