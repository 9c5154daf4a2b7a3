/*
 * Shows the price views of the product, or a loader under viewRoot while there is no product. Each
 * change clears both first: the base destroys the old views, and this class its loader.
 */
#include "goods/spare/InAppPriceViewProductControllerComponent.h"

#include "engine/assets/Assets.h"

namespace game {

DESCRIBE(InAppPriceViewProductControllerComponent) {
    d.base<ResourceViewsComponent>();
    d.field("viewFactoryMap", &InAppPriceViewProductControllerComponent::viewFactoryMap);
    d.field("priceLabelColor", &InAppPriceViewProductControllerComponent::priceLabelColor);
    d.field("_loaderResource", &InAppPriceViewProductControllerComponent::loaderResource);
}

void InAppPriceViewProductControllerComponent::onCreate() {
    // Loaded once and instantiated when needed. With an empty path it stays null, and no loader
    // appears.
    if (!loaderResource.empty()) priceLoader_ = Assets::load<SceneNode>(loaderResource);
}

void InAppPriceViewProductControllerComponent::onProductModelChanged(Sender sender, const Product& previous) {
    ResourceViewsComponent::onProductModelChanged(sender, previous);
    if (createdLoader_) destroy(createdLoader_);
    if (!product()) {
        if (viewRoot && priceLoader_) createdLoader_ = instantiate(priceLoader_, viewRoot);
        return;
    }
    if (viewFactoryMap) take(viewFactoryMap->buildPriceView(product(), viewRoot, priceLabelColor), viewRoot);
    // Not reached while the loader stands in, as there is no price to report then.
    tellShown();
}

}
