/*
 * Takes what the player typed and closes: sending mails it to the support address, declining
 * passes it to the listeners of RateFeedbackClosed instead.
 */
#include "lobby/scenarios/RateFeedbackPopup.h"

#include "core/eventbus/GameEvents.h"
#include "core/settings/CustomBuildSettings.h"
#include "lobby/Events.h"
#include "net/reports/EMailHelper.h"

namespace game {

DESCRIBE(RateFeedbackPopup) {
    d.base<VexelUIPopup>();
    d.field("input", &RateFeedbackPopup::input);
    d.call("OnSendButtonClick", &RateFeedbackPopup::onSendButtonClick);
    d.call("OnDeclineButton", &RateFeedbackPopup::onDeclineButton);
}

void RateFeedbackPopup::onSendButtonClick() {
    EMailHelper::sendEMail(CustomBuildSettings::instance()->supportAddress, "Feedback.", input->text());
    onCloseButton();
}

void RateFeedbackPopup::onDeclineButton() {
    // The text is read before the popup closes, as in the other handler.
    notify(RateFeedbackClosed{.typedText = input->text()});
    onCloseButton();
}

}
