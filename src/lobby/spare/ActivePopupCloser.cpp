/*
 * Passes the request on to the active popup's own close handler if its isCollider is set; without
 * an active popup nothing happens.
 */
#include "lobby/spare/ActivePopupCloser.h"

#include "core/registry/ComponentProvider.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(ActivePopupCloser) {
    d.base<Scriptlet>();
    d.call("CloseActivePopup", &ActivePopupCloser::closeActivePopup);
}

void ActivePopupCloser::closeActivePopup() {
    auto popup = D::i<IPopupManager>()->activePopup();
    if (popup && popup->isCollider) popup->onCloseButton();
}

}
