// The base of those that show a view for each resource of a product. The views are theirs, until the next product.
#pragma once

#include "goods/products/ProductControllerComponent.h"
#include "goods/views/ResourceViewFactoryMap.h"

namespace game {

class ResourceViewsComponent : public ProductControllerComponent {
public:
    Ref<SceneNode> viewRoot;
    const ResourceViewFactoryMap::Views& views() const { return views_; }

    static void describe(Describe<ResourceViewsComponent>&);

protected:
    void onProductModelChanged(Sender sender, const Product& previous) override; // ends the old ones
    void take(const ResourceViewFactoryMap::Views& views, const Ref<SceneNode>& parent);

private:
    ResourceViewFactoryMap::Views views_;
};

}
