/*
 * Describes the alert's fields and puts the message into its label, if there is one.
 */
#include "dialogue/spare/VexelUIAlertControls.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE(VexelUIAlertControls) {
    describePanel(d);
    d.field("line", &VexelUIAlertControls::line);
    d.field("continueButton", &VexelUIAlertControls::continueButton);
}

// The duration isn't used here; VexelUIDialogueUI::showAlert does the timing.
void VexelUIAlertControls::setMessage(const std::string& message, float) {
    if (line) line->text = message;
}

}
