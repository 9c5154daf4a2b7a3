/*
 * Draws the contents of a product under viewRoot whenever the product changes. One of two factory
 * maps builds the view: a special one for gold alone, if it is set, or the general one for all
 * else.
 */
#include "goods/products/GoodsViewProductControllerComponent.h"

#include "data/entities/Resources.h"

namespace game {

DESCRIBE(GoodsViewProductControllerComponent) {
    d.base<ResourceViewsComponent>();
    d.field("viewFactoryMap", &GoodsViewProductControllerComponent::viewFactoryMap);
    d.field("onlyCoinsViewFactoryMap", &GoodsViewProductControllerComponent::onlyCoinsViewFactoryMap);
    d.field("amountLabelColor", &GoodsViewProductControllerComponent::amountLabelColor);
}

void GoodsViewProductControllerComponent::onProductModelChanged(Sender sender, const Product& previous) {
    ResourceViewsComponent::onProductModelChanged(sender, previous);
    if (!viewRoot || !product()) return;
    auto goods = product()->applicableModifications();
    // Gold has to be the single entry: gold with a booster uses the general map, and so does gold
    // alone when the second map is absent.
    bool isOnlyGold = onlyCoinsViewFactoryMap && goods.size() == 1 &&
                      goods[0]->model_name_id == Resources::goldResourceName;
    if (onlyCoinsViewFactoryMap) onlyCoinsViewFactoryMap->node()->setActive(isOnlyGold);
    // Exactly one map stays active. viewFactoryMap must be set even for a product of pure gold,
    // because its node is switched off here.
    viewFactoryMap->node()->setActive(!isOnlyGold);
    auto& map = isOnlyGold ? onlyCoinsViewFactoryMap : viewFactoryMap;
    take(map->buildProductRewardView(product(), viewRoot, amountLabelColor), viewRoot);
}

}
