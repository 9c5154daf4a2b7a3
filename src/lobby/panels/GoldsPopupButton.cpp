#include "lobby/panels/GoldsPopupButton.h"

#include "core/registry/ComponentProvider.h"
#include "goods/products/CurrencyPopupController.h"

namespace game {

DESCRIBE(GoldsPopupButton) {
    d.base<ButtonControl>();
    d.field("objectsToHide", &GoldsPopupButton::objectsToHide);
}

void GoldsPopupButton::click() {
    auto shop = D::i<CurrencyPopupController>();
    if (!shop || D::i<IPopupManager>()->isPopupActive(shop->activeGoldsPopupName())) return;
    shop->openGoldsPopup({.opened = {this, [this] { showObjects(false); }},
                          .closed = {this, [this] { showObjects(true); }},
                          .context = CurrencyPopupController::byPlayer});
}

void GoldsPopupButton::showObjects(bool areShown) const {
    for (auto& object : objectsToHide)
        if (object) object->setActive(areShown);
}

}
