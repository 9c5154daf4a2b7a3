// The price of a product in a store.
#pragma once

#include "data/products/IProductLinkModel.h"

namespace game {

class ProductPriceModel : public GEModel, public IProductLinkModel {
public:
    using GEModel::GEModel;

    int product_id = 0;
    std::string currency; // its code
    std::string price;    // the amount as it is shown
    bool empty = false;   // there is no price to show

    int getProductID() const override { return product_id; }
    bool hasNameField() const override { return false; }

    static void describe(Describe<ProductPriceModel>&);
};

}
