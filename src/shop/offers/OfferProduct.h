// What an offer sells, and the pack of the shop that is worth as much.
#pragma once

#include "data/products/ProductModel.h"
#include "shop/offers/IJsonParsable.h"

namespace game {

class OfferProduct : public IJsonParsable {
public:
    std::string productName, fullPriceProductName;
    std::string discountBlobText;  // where the prices tell nothing: "50%", or the key of a text
    std::string iconBlueprintName; // its picture; may be empty
    std::shared_ptr<ProductModel> productModel, fullPriceProductModel; // once the catalogue is there

    std::string localizedDiscountBlobText() const;

    static void describe(Describe<OfferProduct>&);
};

}
