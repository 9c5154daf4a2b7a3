// Shows what a gift holds: for each resource in it a copy of one view, with that resource's picture and the amount.
#pragma once

#include "data/products/ProductModel.h"
#include "engine/ui/Image.h"
#include "ui/widgets/ResourceView.h"

namespace game {

class ResourceViewFactoryMap : public Scriptlet {
public:
    struct Picture {
        std::string resourceName;
        Ref<Sprite> sprite;
        std::string labelTemplate = "x{0}";
        static void describe(Describe<Picture>&);
    };
    Ref<SceneNode> resourceView; // copied; its icon gets the resource's picture
    std::vector<Picture> pictures;

    // Below its own node, if no other one is given. What has no picture is left out.
    std::vector<Ref<ResourceView>> buildProductRewardView(const std::shared_ptr<ProductModel>& product,
                                                          const Ref<SceneNode>& parent = {});

    static void describe(Describe<ResourceViewFactoryMap>&);
};

}
