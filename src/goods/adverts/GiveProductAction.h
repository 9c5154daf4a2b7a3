// Gives a product for a film, and lets its pictures fly.
#pragma once

#include "goods/adverts/AdvertisementWatchCompleteAction.h"
#include "goods/products/BillingManagerProductController.h"
#include "goods/views/ResourceViewFactoryMap.h"

namespace game {

class GiveProductAction : public AdvertisementWatchCompleteAction {
public:
    std::string productName;
    Ref<ResourceViewFactoryMap> resourceFactory; // where the pictures begin; without it nothing flies
    // Another action has paid already: the product only tells of it, through this controller.
    bool isFakeProduct = false;
    Ref<BillingManagerProductController> productController;

    Action<> payment() override;
    void onWatchSuccessfullyComplete() override;
    static void describe(Describe<GiveProductAction>&);

private:
    std::shared_ptr<ProductModel> product() const;
};

}
