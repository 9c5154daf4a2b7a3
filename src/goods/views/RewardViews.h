// What a product gives, drawn by a map of factories whose own pictures are hidden. Nothing without a map.
#pragma once

#include "goods/views/ResourceViewFactoryMap.h"

namespace game {

class RewardViews {
public:
    static void show(const std::shared_ptr<ProductModel>& product,
                     const Ref<ResourceViewFactoryMap>& factory) {
        if (!factory) return;
        factory->initialize();
        for (auto& view : factory->buildProductRewardView(product, factory->node()))
            view->node()->setActive(true);
    }
};

}
