// Anything that the player can be granted or can buy: an item of the shop, the content of an offer, a reward. What it
// grants are modifications of the player's data:
//
//   manager->applayUDModifications(product->ApplicableModifications());
#pragma once

#include "data/gem/IPurchasableProduct.h"
#include "data/gem/ProductModificationsBehaviour.h"
#include "data/gem/ProductPriceModel.h"

namespace game {

class ProductModel : public GEModel, public IPurchasableProduct {
public:
    explicit ProductModel(int id = 0, std::string name = {},
                          std::shared_ptr<ProductModificationsBehaviour> behaviour =
                              std::make_shared<ProductModificationsBehaviour>());

    std::string image;                           // its icon
    bool RealPrice = false;                      // sold for real money
    std::shared_ptr<ProductPriceModel> Price;    // may be null
    UDModifications inGameCurrencyModifications; // what it costs in the game

    UDModifications modifications() const { return behaviour_->Modifications(); }
    void SetModifications(UDModifications modifications) {
        behaviour_->SetModifications(std::move(modifications));
    }
    UDModifications ApplicableModifications() const { return behaviour_->ApplicableModifications(); }
    bool ApplicableModificationsAvailable() const { return behaviour_->ApplicableModificationsAvailable(); }

    // What it costs in the game is told by inGameCurrencyModifications; the price for it is only a place-holder.
    BaseProductPrice GetProductPrice(PriceType priceType) const override;

    static void describe(Describe<ProductModel>&);

private:
    std::shared_ptr<ProductModificationsBehaviour> behaviour_;
};

}
