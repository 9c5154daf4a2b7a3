/*
 * Notes the real time whenever the popup manager reports a popup set or closed, and passes a later
 * tap on to the active popup's close button handler.
 */
#include "ui/popups/ActivePopupCloserVexelUI.h"

#include "core/registry/ComponentProvider.h"
#include "engine/scene/Time.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(ActivePopupCloserVexelUI) {
    d.base<Scriptlet>().implements<IPointer>();
    d.field("deafFor", &ActivePopupCloserVexelUI::deafFor);
}

void ActivePopupCloserVexelUI::onStart() {
    auto popups = D::i<IPopupManager>();
    Action<Ref<Popup>> note{this, [this](const Ref<Popup>&) { appearedAt_ = Time::real(); }};
    popups->setPopupEventHandler.add(note);
    popups->popupClosed.add(note); // the one below comes back
}

void ActivePopupCloserVexelUI::onClick(const PointerEvent&) {
    auto popup = D::i<IPopupManager>()->activePopup();
    // With deafFor at 0.3 and a popup noted at 10.0, a tap at 10.2 is dropped and one at 10.4
    // closes.
    if (popup && popup->isCollider && Time::real() - appearedAt_ > deafFor) popup->onCloseButton();
}

}
