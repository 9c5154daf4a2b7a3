/*
 * Puts a message on the panel and fades its text in. It goes either through setActive(false) or
 * through fadeOut, which hides it only after the fade; state_ follows along for isVisible.
 */
#include "dialogue/ui/screen/AlertControls.h"

#include "engine/base/Describe.h"
#include "engine/base/Steplet.h"
#include "ui/tweens/PropertyTweeners.h"

namespace game {

DESCRIBE(AlertControls) {
    d.field("panel", &AlertControls::panel);
    d.field("line", &AlertControls::line);
    d.field("continueButton", &AlertControls::continueButton);
    d.field("fadeOutDuration", &AlertControls::fadeOutDuration);
}

void AlertControls::setActive(bool value) {
    // Only hiding changes the state here. Showing leaves it to setMessage, which sets it after
    // show().
    if (!value) state_ = AlertState::Hidden;
    DialogueUIControls::setControlActive(line ? line->node() : nullptr, value);
    DialogueUIControls::setControlActive(panel, value);
}

void AlertControls::setMessage(const std::string& message, float) {
    if (message.empty()) return hide();
    if (line) line->text = message;
    show();
    state_ = AlertState::Showing;
    fade(1, 0.2f);
}

Steplet AlertControls::fadeOut(Action<> fadedOutHandler) {
    state_ = AlertState::Fading;
    fade(0, fadeOutDuration);
    // Waits a little longer than the tween: with a fadeOutDuration of 1 it hides after 1.1
    // seconds.
    co_yield Seconds{fadeOutDuration + 0.1};
    hide();
    fadedOutHandler();
}

void AlertControls::fade(float alpha, float seconds) {
    if (line) UITweener::begin<TweenAlpha>(line->node(), seconds)->to = alpha;
}

}
