/*
 * Opens a popup as a step of a queue and reports the outcome through callbacks: success when it
 * has closed, failure when it was aborted.
 */
#include "ui/spare/PopupConditionAction.h"

#include "core/registry/ComponentProvider.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(PopupConditionAction) {
    d.base<MBConditionAction>();
    d.field("_popupResource", &PopupConditionAction::popupResource).tag("names", "popups");
}

bool PopupConditionAction::startAction() {
    // If the base refuses to start, no popup may open, as the caller is told that nothing began.
    if (!MBConditionAction::startAction()) return false;
    openPopup();
    return true;
}

void PopupConditionAction::openPopup() {
    D::i<IPopupManager>()->openPopup(popupResource, {.opened = {this, &PopupConditionAction::onPopupOpen},
                                                     .closed = {this, &PopupConditionAction::onPopupClosed},
                                                     .aborted = {this, [this](const std::string&) {
                                                                     // Without this, nothing here would end the step
                                                                     // after an abort.
                                                                     onActionComplete(ActionStatus::Fail);
                                                                 }}});
}

}
