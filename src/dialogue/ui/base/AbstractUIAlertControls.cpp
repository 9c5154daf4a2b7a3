/*
 * Sets the end of a message before showing it: 3 seconds begun at 100 are done once the time
 * exceeds 103.
 */
#include "dialogue/ui/base/AbstractUIAlertControls.h"

#include "dialogue/lines/DialogueTime.h"

namespace game {

bool AbstractUIAlertControls::isDone() const { return alertDoneTime_ < DialogueTime::time(); }

void AbstractUIAlertControls::showMessage(const std::string& message, float duration) {
    if (message.empty()) return hide();
    alertDoneTime_ = DialogueTime::time() + duration;
    setMessage(message, duration);
    show();
}

}
