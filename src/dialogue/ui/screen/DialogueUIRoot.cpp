/*
 * Switches the screen's node on at once, but off only after the tweeners below it have stopped,
 * which a steplet checks again and again; show() ends that waiting.
 */
#include "dialogue/ui/screen/DialogueUIRoot.h"

#include "core/steplets/StepletRunner.h"
#include "dialogue/ui/base/DialogueUITweener.h"

namespace game {

void DialogueUIRoot::show() {
    hiding_.stop();
    uiShowing.raise();
    if (deactivateWhenHidden_ && uiRoot_) uiRoot_->setActive(true);
}

void DialogueUIRoot::hide() {
    if (!deactivateWhenHidden_ || !uiRoot_ || hiding_.isRunning()) return;
    hiding_ = StepletRunner::immortalInstance()->runSteplet(hideWhenStill());
}

Steplet DialogueUIRoot::hideWhenStill() {
    auto tweeners = uiRoot_->allInChildren<DialogueUITweener>(Inactive::Include);
    auto isPlaying = [](const Ref<DialogueUITweener>& one) { return one && one->isPlaying(); };
    while (std::ranges::any_of(tweeners, isPlaying)) co_yield nullptr;
    // The node may have been destroyed while the steplet waited.
    if (!uiRoot_) co_return;
    uiRoot_->setActive(false);
    uiHidden.raise();
}

}
