#include "goods/products/BaseProductController.h"

#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"

namespace game {

DESCRIBE(BaseProductController) {
    d.base<Scriptlet>();
    d.field("defaultProductName", &BaseProductController::defaultProductName).tag("names", "products");
    d.field("context", &BaseProductController::context);
    d.field("InitOnAwake", &BaseProductController::initOnAwake);
    d.field("modificationsAppliedElsewhere", &BaseProductController::modificationsAppliedElsewhere);
    d.call("TryPurchaseProduct", &BaseProductController::tryPurchaseProduct);
}

void BaseProductController::onCreate() {
    if (!isProductModelInited_ && initOnAwake && !defaultProductName.empty())
        updateProduct(defaultProductName);
}

BaseProductController::Product BaseProductController::find(const std::string& productName) {
    auto manager = D::i<AbstractGEManager>();
    auto models = manager ? manager->getModelManager() : nullptr;
    return models ? models->getModel<ProductModel>(productName) : nullptr;
}

void BaseProductController::updateProduct(const Product& product) {
    isProductModelInited_ = true;
    if (product == product_) return;
    Product previous = std::exchange(product_, product);
    onProductChanged(previous);
    productModelChanged.raise(this, previous);
}

void BaseProductController::replaceGoods(UDModifications goods) {
    if (product_) updateProduct(product_->withGoods(std::move(goods)));
}

}
