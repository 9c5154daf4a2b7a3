/*
 * Lowers a slider from full to empty in dialogue time, then hides it and calls the handler.
 */
#include "dialogue/ui/base/UISliderTimer.h"

#include "dialogue/lines/DialogueTime.h"
#include "dialogue/ui/base/DialogueUIControls.h"

namespace game {

DESCRIBE(UISliderTimer) {
    d.base<Scriptlet>();
    d.field("slider", &UISliderTimer::slider);
}

void UISliderTimer::startCountdown(float duration, Action<> timeoutHandler) {
    if (slider) DialogueUIControls::setControlActive(slider->node(), true);
    // Ends an earlier countdown, whose handler would otherwise still fire during the new one.
    stopAllSteplets();
    startSteplet(count(duration, std::move(timeoutHandler)));
}

Steplet UISliderTimer::count(double duration, Action<> timeoutHandler) {
    auto bar = node()->get<Slider>();
    if (!bar) co_return;
    for (double start = DialogueTime::time(), passed = 0; passed < duration;
         passed = DialogueTime::time() - start) {
        // After 1 of 4 seconds the bar stands at 0.75. A duration of 0 never gets here, so nothing
        // is divided by it.
        bar->setValue(std::clamp(1 - float(passed / duration), 0.f, 1.f));
        co_yield nullptr;
    }
    if (slider) DialogueUIControls::setControlActive(slider->node(), false);
    timeoutHandler();
}

}
