// Anything that the player can be granted or can buy: an item of the shop, the content of an offer, a reward. What it
// grants are modifications of the player's data:
//
//   manager->applyUDModifications(product->applicableModifications());
#pragma once

#include "data/products/IPurchasableProduct.h"
#include "data/products/ProductModificationsBehaviour.h"
#include "data/products/ProductPriceModel.h"

namespace game {

class ProductModel : public GEModel, public IPurchasableProduct {
public:
    explicit ProductModel(int id = 0, std::string name = {},
                          std::shared_ptr<ProductModificationsBehaviour> behaviour =
                              std::make_shared<ProductModificationsBehaviour>());

    std::string image;                           // its icon
    bool realPrice = false;                      // sold for real money
    std::shared_ptr<ProductPriceModel> price;    // may be null
    UDModifications inGameCurrencyModifications; // what it costs in the game

    UDModifications modifications() const { return behaviour_->modifications(); }
    void setModifications(UDModifications modifications) {
        behaviour_->setModifications(std::move(modifications));
    }
    UDModifications applicableModifications() const { return behaviour_->applicableModifications(); }
    bool applicableModificationsAvailable() const { return behaviour_->applicableModificationsAvailable(); }

    // A copy with these goods in place of its own, for who sells more or less than the catalogue says.
    std::shared_ptr<ProductModel> withGoods(UDModifications goods) const;
    std::shared_ptr<ProductModel> asGift() const; // a copy without a price

    // What it costs in the game is told by inGameCurrencyModifications; the price for it is only a place-holder.
    BaseProductPrice getProductPrice(PriceType priceType) const override;

    static void describe(Describe<ProductModel>&);

private:
    std::shared_ptr<ProductModificationsBehaviour> behaviour_;
};

}
