/*
 * Points the button at a product and shows in the row what that product gives. The row is filled
 * from setup as well as at the start, so it is also right when the template's own product stays.
 */
#include "presentation/popups/BuyInGameBoostPopup.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/board/AbstractInGameCycleController.h"
#include "presentation/popups/GoesWithLevel.h"

namespace game {

DESCRIBE(BuyInGameBoostPopup) {
    d.base<VexelUIPopup>();
    d.field("boostViewParent", &BuyInGameBoostPopup::boostViewParent);
    d.field("productController", &BuyInGameBoostPopup::productController);
}

void BuyInGameBoostPopup::setup(const std::string& productName) {
    productController->updateProduct(productName);
    showGoods();
}

void BuyInGameBoostPopup::onStart() {
    VexelUIPopup::onStart();
    // Outside a level there is no session to bind to, and the popup stays until something else
    // closes it.
    if (auto session = S::di<AbstractInGameCycleController>())
        GoesWithLevel::bind(*this, session->currentLvl());
    showGoods();
}

void BuyInGameBoostPopup::showGoods() const {
    if (auto& product = productController->product(); product && boostViewParent)
        boostViewParent->show(product->applicableModifications());
}

}
