/*
 * A click hands a mail to the support address over to the mail helper, then announces the report
 * together with the kind of scene it came from.
 */
#include "ui/widgets/ReportButton.h"

#include "core/eventbus/GameEvents.h"
#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/CustomBuildSettings.h"
#include "net/reports/EMailHelper.h"
#include "ui/Events.h"
#include "ui/popups/IPopupManager.h"
#include "ui/widgets/GameAnalyticsConstants.h"

namespace game {

DESCRIBE(ReportButton) {
    d.base<Scriptlet>();
    d.call("Click", &ReportButton::click);
}

void ReportButton::click() {
    auto popups = D::i<IPopupManager>();
    // A click while a popup is open or opening is dropped; without a popup manager it goes
    // through.
    if (popups && popups->isPopupOpenedOrOpening()) return;
    EMailHelper::sendEMail(CustomBuildSettings::instance()->supportAddress,
                           Localization::get("send_feedback"));
    notify(ReportWritten{.scene = GameAnalyticsConstants::getCurrentCart()});
}

}
