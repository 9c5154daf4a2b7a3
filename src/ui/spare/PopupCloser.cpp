/*
 * Closes the popup on its own node, at once if the delay is 0 or less, else by a delayed call on
 * the immortal runner that is bound to the popup, not to this component.
 */
#include "ui/spare/PopupCloser.h"

#include "core/steplets/StepletRunner.h"
#include "engine/scene/SceneNode.h"
#include "ui/popups/Popup.h"

namespace game {

DESCRIBE(PopupCloser) {
    d.base<Scriptlet>();
    d.field("closDelay", &PopupCloser::closeDelay);
}

void PopupCloser::onStart() {
    auto popup = node()->get<Popup>();
    if (closeDelay <= 0) return popup->closePopup();
    StepletRunner::immortalInstance()->delayedCall({popup.get(), [popup] { popup->closePopup(); }},
                                                   closeDelay, true);
}

}
