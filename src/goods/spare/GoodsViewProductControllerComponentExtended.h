// What a product holds, each kind of resource in a place of its own.
#pragma once

#include "goods/products/ResourceViewsComponent.h"

namespace game {

class GoodsViewProductControllerComponentExtended : public ResourceViewsComponent {
public:
    struct GoodsViews {
        Ref<ResourceViewFactoryMap> viewFactoryMap;
        Ref<SceneNode> parent;
        static void describe(Describe<GoodsViews>&);
    };
    std::vector<GoodsViews> goodsViews; // the first that knows a resource shows it

    // The player can't use all of the product now.
    Event<Ref<GoodsViewProductControllerComponentExtended>> disableRequested;

    static void describe(Describe<GoodsViewProductControllerComponentExtended>&);

protected:
    void onProductModelChanged(Sender sender, const Product& previous) override;
};

}
