/*
 * Ties a product controller to one place in an offer. Setup hands the controller its product and
 * leaves a component on the same node. When a purchase begins, that component locks the offer's
 * expiration and gives the sender a claim that notes the place as bought. Setup has to come first,
 * because the offer is used there without a check.
 */
#include "shop/special/SpecialOfferSale.h"

#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "shop/special/SpecialOfferUserData.h"

namespace game {

DESCRIBE(SpecialOfferSale) { d.base<ProductControllerComponent>(); }

std::shared_ptr<ProductModel> SpecialOfferSale::find(const std::string& productName) {
    auto product = D::i<AbstractGEManager>()->getModelManager()->getModel<ProductModel>(productName);
    if (!product) DebugConsole::log("Failed to get product " + productName, LogType::Error);
    return product;
}

bool SpecialOfferSale::setup(const Ref<BaseProductController>& controller,
                             std::shared_ptr<SpecialOfferModel> offer, const std::string& productName,
                             int productIndex) {
    auto product = find(productName);
    if (!product) return false;
    auto goods = offer->getModifications();
    controller->updateProduct(goods.empty() ? product : product->withGoods(goods));
    auto sale = controller->node()->get<SpecialOfferSale>();
    // A second setup on the same node reuses the component and only changes its offer and place.
    if (!sale) sale = controller->node()->add<SpecialOfferSale>();
    sale->productController = controller;
    sale->offer_ = std::move(offer);
    sale->productIndex_ = productIndex;
    return true;
}

void SpecialOfferSale::purchasingBegan(Sender sender) {
    running_ = offer_->userData->lockExpiration();
    sender->claim = offer_->userData->claimFor(productIndex_);
}

}
