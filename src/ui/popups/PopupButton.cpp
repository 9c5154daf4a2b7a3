#include "ui/popups/PopupButton.h"

#include "core/registry/ComponentProvider.h"
#include "engine/ui/Button.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(PopupButton) {
    d.base<Scriptlet>();
    d.field("PopupResource", &PopupButton::popupResource);
}

void PopupButton::onCreate() {
    if (auto button = node()->get<Button>()) button->onClick.add({this, &PopupButton::onClick});
}

void PopupButton::onClick() {
    if (auto popups = D::i<IPopupManager>()) popups->openPopup(popupResource);
}

}
