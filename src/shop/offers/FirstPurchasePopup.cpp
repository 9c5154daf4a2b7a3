/*
 * Fills the window of the first purchase offer with the offered product and its full price
 * counterpart, and ties the window to the state of the offer. onStart sets up the view first, then
 * adds a claim to its product controller, and last hands isForSale to OfferWindow::watch. Refusing
 * goes through OffersController.
 */
#include "shop/offers/FirstPurchasePopup.h"

#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "data/prefs/PersistentPrefModel.h"
#include "goods/billing/PurchaseJournal.h"
#include "shop/offers/OfferWindow.h"
#include "shop/offers/OffersController.h"

namespace game {

DESCRIBE(FirstPurchasePopup) {
    d.base<VexelUIPopup>();
    d.field("view", &FirstPurchasePopup::view);
    d.call("OnNoThanksButton", &FirstPurchasePopup::onNoThanksButton);
}

void FirstPurchasePopup::onStart() {
    VexelUIPopup::onStart();
    auto products = D::i<AbstractGEManager>()->getModelManager();
    OfferProduct product;
    product.productModel = products->getModel<ProductModel>(OffersController::offerName);
    product.fullPriceProductModel = products->getModel<ProductModel>(OffersController::fullPriceProduct);
    view->setup(product);
    // The claim carries the offer's pref, set to "1", as one more modification beside the goods.
    view->productController->claim = {
        .together = {UDModification::createStringUDModification<PersistentPrefModel>(
            OffersController::offerFirtsPurchasePref, PersistentPrefUserData::dataFieldName, "1")},
        .mayWait = false};
    OfferWindow::watch(this, isForSale);
}

// What came late is the player's some frames before its button hears of it, and still has to fly.
bool FirstPurchasePopup::isForSale() {
    const char* name = OffersController::offerName;
    // With the offer over, an awaited purchase still keeps this true, until the journal lists it
    // as unanswered.
    bool isArriving = D::i<BillingManager>()->isAwaited(name) && !D::i<PurchaseJournal>()->isUnanswered(name);
    return !OffersController::isOver() || isArriving;
}

void FirstPurchasePopup::onNoThanksButton() {
    // Declined before the window is asked to close, so the refusal doesn't depend on the closing.
    OffersController::decline();
    onCloseButton();
}

}
