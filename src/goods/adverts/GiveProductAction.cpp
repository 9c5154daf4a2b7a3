/*
 * Turns a watched film into a product in two steps: payment() prepares the goods before the film,
 * and onWatchSuccessfullyComplete() shows them afterwards. A fake product skips the payment and
 * goes through its controller, only to present what was paid elsewhere.
 */
#include "goods/adverts/GiveProductAction.h"

#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "goods/adverts/RewardedAdButton.h"
#include "goods/views/FlyingRewardAnimation.h"

namespace game {

DESCRIBE(GiveProductAction) {
    d.base<AdvertisementWatchCompleteAction>();
    d.field("productName", &GiveProductAction::productName).tag("names", "products");
    d.field("resourceFactory", &GiveProductAction::resourceFactory);
    d.field("isFakeProduct", &GiveProductAction::isFakeProduct);
    d.field("productController", &GiveProductAction::productController);
}

std::shared_ptr<ProductModel> GiveProductAction::product() const {
    auto models = D::i<AbstractGEManager>()->getModelManager();
    auto found = models->getModel<ProductModel>(productName);
    // An unknown name gives a new product with the id -1, so callers never get null.
    return found ? found : std::make_shared<ProductModel>(-1, productName);
}

Action<> GiveProductAction::payment() {
    // The goods are read now, before the film, so the action needs neither this object nor its
    // scene later.
    return isFakeProduct ? Action<>() : paymentOf(product()->modifications());
}

void GiveProductAction::onWatchSuccessfullyComplete() {
    if (isFakeProduct) {
        // Set before the purchase starts, since the goods were already paid and must not be
        // applied again. The reward comes from the RewardedAdButton on the same node.
        productController->modificationsAppliedElsewhere = true;
        productController->updateProduct(product()->withGoods(node()->get<RewardedAdButton>()->reward));
        return productController->tryPurchaseProduct();
    }
    if (!resourceFactory) return;
    resourceFactory->buildProductRewardView(product());
    FlyingRewardAnimation::create(FlyingRewardAnimation::picturesIn(resourceFactory->node()))->play();
}

}
