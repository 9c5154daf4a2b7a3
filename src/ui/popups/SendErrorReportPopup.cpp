/*
 * Passes the support address and a localized text to the mail helper, then closes the popup.
 */
#include "ui/popups/SendErrorReportPopup.h"

#include "core/i18n/Localization.h"
#include "core/settings/CustomBuildSettings.h"
#include "net/reports/EMailHelper.h"

namespace game {

DESCRIBE(SendErrorReportPopup) {
    d.base<VexelUIPopup>();
    d.field("sendButton", &SendErrorReportPopup::sendButton);
    d.call("OnSendButton", &SendErrorReportPopup::onSendButton);
}

void SendErrorReportPopup::onSendButton() {
    EMailHelper::sendEMail(CustomBuildSettings::instance()->supportAddress,
                           Localization::get("report_a_problem"));
    // The closing movement may take a while, and a second press then would start another mail.
    sendButton->interactable = false;
    onCloseButton();
}

}
