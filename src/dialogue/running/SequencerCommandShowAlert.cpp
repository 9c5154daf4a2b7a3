/*
 * Moves the message from the variable to the screen within one call; an empty one shows nothing.
 */
#include "dialogue/running/SequencerCommandShowAlert.h"

#include "dialogue/DialogueLua.h"
#include "dialogue/running/DialogueManager.h"

namespace game {

DESCRIBE(SequencerCommandShowAlert) { d.base<SequencerCommand>(); }

void SequencerCommandShowAlert::play(const Value&) {
    stop();
    std::string message = DialogueLua::getVariable("Alert");
    if (message.empty()) return;
    // Emptied before showing, so the same message isn't taken twice.
    DialogueLua::setVariable("Alert", "");
    float seconds = getParameterAsFloat(0);
    DialogueManager::showAlert(message, seconds > 0 ? std::optional(seconds) : std::nullopt);
}

}
