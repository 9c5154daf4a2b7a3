/*
 * Opens popupName and finishes the scenario item when the popup is closed or aborted, so it ends
 * either way.
 */
#include "lobby/spare/RetargetPopupScenarioItem.h"

#include "core/registry/ComponentProvider.h"
#include "core/steplets/TimeUtils.h"
#include "engine/device/Prefs.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(RetargetPopupScenarioItem) {
    d.base<AbstractScenarioItem>();
    d.field("popupName", &RetargetPopupScenarioItem::popupName).tag("names", "popups");
}

void RetargetPopupScenarioItem::execute() {
    // Stored before the popup is asked for, so an aborted one counts as well.
    Prefs::setInt(lastRetargetPopup, int(TimeUtils::getUnixTimeStamp()));
    D::i<IPopupManager>()->openPopup(popupName,
                                     {.closed = {this, &RetargetPopupScenarioItem::finishExecute},
                                      .aborted = {this, &RetargetPopupScenarioItem::finishExecute}});
}

}
