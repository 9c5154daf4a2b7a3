#include "tools/debug/time/DebugToolTimeScaleChanger.h"

#include "core/ports/Toast.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/Text.h"
#include "engine/scene/Time.h"
#include "tools/debug/ToolHand.h"
#include "tools/debug/time/GameSpeed.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(DebugToolTimeScaleChanger) {
    using T = DebugToolTimeScaleChanger;
    d.base<BaseDebugComponent>();
    d.field("setZeroButton", &T::setZeroButton);
    d.field("setOneButton", &T::setOneButton);
    d.field("setTwoButton", &T::setTwoButton);
    d.field("timeScaleValue", &T::timeScaleValue);
    d.field("currentScale", &T::currentScale);
}

void DebugToolTimeScaleChanger::init() {
    using T = DebugToolTimeScaleChanger;
    BaseDebugComponent::init();
    setZeroButton->onClick.add({this, &T::setZero});
    setOneButton->onClick.add({this, &T::setOne});
    setTwoButton->onClick.add({this, &T::setTwo});
    timeScaleValue->onChange.add({this, &T::onTimeScaleChanged});
}

void DebugToolTimeScaleChanger::setTimeScale(float value) {
    if (auto popups = D::i<IPopupManager>(); popups && popups->activePopup()) {
        Toast::log("The speed stays as it is while a window is open.", Toast::LogLevel::Warning, 4);
        return;
    }
    GameSpeed::set(float(std::nearbyint(double(value) * 100) / 100)); // a half to the even one
    isTold_ = false;
}

void DebugToolTimeScaleChanger::onFrame() {
    currentScale->text = Text::toText(Time::scale(), "F2");
    timeScaleValue->setSilently(GameSpeed::factor());
    if (isTold_ || timeScaleValue->state() == Selectable::State::Pressed) return;
    ToolHand::tell("speed " + Text::toText(GameSpeed::factor()));
    isTold_ = true;
}

}
