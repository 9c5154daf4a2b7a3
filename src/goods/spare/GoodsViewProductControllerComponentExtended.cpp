/*
 * Gives each applicable modification of a new product to the first map that has a factory for it,
 * and leaves the resulting view to the base, which destroys it with the next product.
 */
#include "goods/spare/GoodsViewProductControllerComponentExtended.h"

namespace game {

DESCRIBE(GoodsViewProductControllerComponentExtended::GoodsViews) {
    using GoodsViews = GoodsViewProductControllerComponentExtended::GoodsViews;
    d.field("viewFactoryMap", &GoodsViews::viewFactoryMap);
    d.field("parent", &GoodsViews::parent);
}
DESCRIBE(GoodsViewProductControllerComponentExtended) {
    d.base<ResourceViewsComponent>();
    d.field("goodsViews", &GoodsViewProductControllerComponentExtended::goodsViews);
}

void GoodsViewProductControllerComponentExtended::onProductModelChanged(Sender sender,
                                                                        const Product& previous) {
    // Comes before the null check, so the old views go even when no product follows.
    ResourceViewsComponent::onProductModelChanged(sender, previous);
    if (!product()) return;
    auto goods = product()->applicableModifications();
    // With three modifications of which two are applicable it is raised, and those two still get
    // their views.
    if (goods.size() != product()->modifications().size()) disableRequested.raise(this);
    for (auto& part : goods)
        for (auto& [map, parent] : goodsViews) {
            if (!map->hasFactoryFor(part->model_name_id)) continue;
            if (auto view = map->buildModificationView(*part, parent)) take({view}, parent);
            // The search ends here even if the map built nothing; later maps aren't asked.
            break;
        }
}

}
