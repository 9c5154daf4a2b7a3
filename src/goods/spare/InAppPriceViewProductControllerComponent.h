// What a product costs in the game, with a picture of each resource.
#pragma once

#include "goods/products/ResourceViewsComponent.h"

namespace game {

class InAppPriceViewProductControllerComponent : public ResourceViewsComponent {
public:
    Ref<ResourceViewFactoryMap> viewFactoryMap;
    Colour priceLabelColor{1, 1, 1};
    std::string loaderResource; // the blueprint of what is seen while there is no product; may be empty

    void onCreate() override;
    static void describe(Describe<InAppPriceViewProductControllerComponent>&);

protected:
    void onProductModelChanged(Sender sender, const Product& previous) override;

private:
    Ref<SceneNode> priceLoader_, createdLoader_;
};

}
