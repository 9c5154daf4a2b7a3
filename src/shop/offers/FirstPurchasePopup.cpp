#include "shop/offers/FirstPurchasePopup.h"

#include "app/login/OperationAllowanceContainer.h"
#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "data/prefs/PersistentPrefModel.h"
#include "shop/offers/OffersController.h"

namespace game {

DESCRIBE(FirstPurchasePopup) {
    d.base<VexelUIPopup>();
    d.field("view", &FirstPurchasePopup::view);
    d.field("card", &FirstPurchasePopup::card);
    d.call("OnNoThanksButton", &FirstPurchasePopup::onNoThanksButton);
}

void FirstPurchasePopup::onStart() {
    VexelUIPopup::onStart();
    if (auto allowance = D::i<OperationAllowanceContainer>()) sync_ = allowance->holdServerSync();
    auto products = D::i<AbstractGEManager>()->getModelManager();
    OfferProduct product;
    product.productModel = products->getModel<ProductModel>(OffersController::offerName);
    product.fullPriceProductModel = products->getModel<ProductModel>(OffersController::fullPriceProduct);
    view->setup(product);
    view->productController->claim = {
        .together = {UDModification::createStringUDModification<PersistentPrefModel>(
            OffersController::offerFirtsPurchasePref, PersistentPrefUserData::dataFieldName, "1")},
        .mayWait = false};
    card->paidOut.add({this, &FirstPurchasePopup::onPaidOut});
}

void FirstPurchasePopup::onNoThanksButton() {
    OffersController::decline();
    onCloseButton();
}

void FirstPurchasePopup::onDestroy() {
    sync_.release();
    VexelUIPopup::onDestroy();
}

}
