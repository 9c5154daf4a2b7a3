/*
 * Fades a canvas group with a single steplet that can turn round halfway. play() stores direction,
 * callback and delay in fields, which the running fade reads anew each frame; a later call
 * therefore redirects it instead of starting a second one.
 */
#include "dialogue/ui/screen/AlphaDialogueTween.h"

#include "core/log/DebugConsole.h"
#include "core/steplets/StepletRunner.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE(AlphaDialogueTween) {
    d.base<DialogueUITweener>();
    d.field("panelTarget", &AlphaDialogueTween::panelTarget);
    d.field("duration", &AlphaDialogueTween::duration);
}

bool AlphaDialogueTween::canShow() {
    if (!panelTarget) panelTarget = node()->get<CanvasGroup>();
    return bool(panelTarget);
}

float AlphaDialogueTween::secondsToAppear() const {
    // At an alpha of 0.25 and a duration of 0.2 this gives 0.15 seconds. A node that is off counts
    // as not shown at all.
    return node()->isActive() ? duration * (1 - shown()) : duration;
}

void AlphaDialogueTween::play(bool isForward, Action<> onComplete, float overrideDuration) {
    isForward_ = isForward;
    onComplete_ = std::move(onComplete);
    if (!canShow()) {
        DebugConsole::log("No canvas group on DialoguesPanel", LogType::Error, true);
        return std::exchange(onComplete_, {})();
    }
    frameDelay_ = isForward ? forwardFrameDelay : backwardFrameDelay;
    // The running fade keeps its length; an overrideDuration counts only for a fade that starts
    // here.
    if (fading_.isRunning()) return;
    double seconds = std::max(std::isnan(overrideDuration) ? duration : overrideDuration, 0.f);
    // Its own node is switched off at the end, and perhaps before.
    fading_ = StepletRunner::immortalInstance()->startSteplet(fade(seconds), LifeRef<Object>(this));
}

Steplet AlphaDialogueTween::fade(double seconds) {
    Ref<AlphaDialogueTween> self(this); // the scene may end meanwhile
    // Starts from what is visible now, so a half shown panel needs only half the time.
    double time = shown() * seconds;
    while (isForward_ ? time < seconds : time > 0) {
        if (frameDelay_ > 0) {
            --frameDelay_;
            co_yield nullptr;
            if (!self) co_return;
            continue;
        }
        show(float(time / seconds));
        co_yield nullptr;
        if (!self) co_return;
        time += (isForward_ ? 1 : -1) * (ignoreTimeScale ? Time::unscaledDelta() : Time::delta());
    }
    show(isForward_ ? 1 : 0);
    // Cleared before the callback, so that a play() called from it starts a new fade.
    fading_ = {};
    std::exchange(onComplete_, {})();
}

}
