// What a product holds, with a picture of each resource.
#pragma once

#include "goods/products/ResourceViewsComponent.h"

namespace game {

class GoodsViewProductControllerComponent : public ResourceViewsComponent {
public:
    Ref<ResourceViewFactoryMap> viewFactoryMap,
        onlyCoinsViewFactoryMap; // the second for nothing but gold; may be absent
    Colour amountLabelColor{1, 1, 1};

    static void describe(Describe<GoodsViewProductControllerComponent>&);

protected:
    void onProductModelChanged(Sender sender, const Product& previous) override;
};

}
