/*
 * Offers two handlers which a scene calls by name: one skips ahead in the running conversation,
 * the other reveals the continue button.
 */
#include "dialogue/spare/ConversationButtons.h"

#include "dialogue/running/DialogueManager.h"
#include "dialogue/ui/base/DialogueUIControls.h"

namespace game {

DESCRIBE(SkipConversationButton) {
    d.base<Scriptlet>();
    d.call("Skip", &SkipConversationButton::skip);
}
DESCRIBE(DialogueNextButtonController) {
    d.base<Scriptlet>();
    d.field("continueButton", &DialogueNextButtonController::continueButton);
    d.call("OnTypeFinished", &DialogueNextButtonController::onTypeFinished);
}

void SkipConversationButton::skip() {
    // The view is fetched at each press, so that a press without a conversation does nothing.
    if (auto view = DialogueManager::conversationView()) view->skip();
}

void DialogueNextButtonController::onTypeFinished() {
    DialogueUIControls::setControlActive(continueButton, true);
}

}
