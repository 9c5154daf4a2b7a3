// Stands beside the controller of a product that a special offer sells. What is bought is noted together with its goods, and the
// offer doesn't run out while the store is asked.
//
//   if (auto sale = SpecialOfferSale::setup(controller, offer, 0)) …
#pragma once

#include "engine/base/Lock.h"
#include "goods/products/ProductControllerComponent.h"
#include "shop/special/SpecialOfferModel.h"

namespace game {

class SpecialOfferSale : public ProductControllerComponent {
public:
    // Gives the controller the product, with the offer's own goods if it has some. False, and a line in the log: there is none.
    static bool setup(const Ref<BaseProductController>& controller, std::shared_ptr<SpecialOfferModel> offer,
                      const std::string& productName, int productIndex);
    static std::shared_ptr<ProductModel> find(const std::string& productName); // null, and a line in the log

    static void describe(Describe<SpecialOfferSale>&);

protected:
    void purchasingBegan(Sender sender) override;
    void purchasingCompleted(Sender) override { running_.release(); }
    void purchasingFailed(Sender) override { running_.release(); }
    void purchasingCanceled(Sender) override { running_.release(); }

private:
    std::shared_ptr<SpecialOfferModel> offer_;
    int productIndex_ = 0;
    Lock running_;
};

}
