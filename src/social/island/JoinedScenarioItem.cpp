/*
 * Opens a popup once after a join, as long as the session's flag says that the player hasn't been
 * told, and finishes whether it is closed or aborted.
 */
#include "social/island/JoinedScenarioItem.h"

#include "app/login/ModulesController.h"
#include "core/registry/ComponentProvider.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(JoinedScenarioItem) {
    d.base<AbstractScenarioItem>();
    d.field("popupName", &JoinedScenarioItem::popupName).tag("names", "popups");
}

bool JoinedScenarioItem::checkCondition() {
    auto session = D::i<ModulesController>();
    return session && session->isJoinedUnsaid;
}

void JoinedScenarioItem::execute() {
    // Cleared before opening, so an aborted popup isn't repeated.
    D::i<ModulesController>()->isJoinedUnsaid = false;
    D::i<IPopupManager>()->openPopup(popupName, {.closed = {this, &JoinedScenarioItem::finishExecute},
                                                 .aborted = {this, &JoinedScenarioItem::finishExecute}});
}

}
