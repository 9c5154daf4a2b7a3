// Says that a product grants a modification.
#pragma once

#include "data/products/IProductLinkModel.h"

namespace game {

class ProductModificationLinkModel : public GEModel, public IProductLinkModel {
public:
    using GEModel::GEModel;

    int modification = 0, product = 0; // their ids

    int getProductID() const override { return product; }
    bool hasNameField() const override { return false; }

    static void describe(Describe<ProductModificationLinkModel>&);
};

// Says that a modification is a part of what a product costs in the game.
class ProductInGameCurrencyLinkModel : public ProductModificationLinkModel {
public:
    using ProductModificationLinkModel::ProductModificationLinkModel;
    bool hasNameField() const override { return true; }
    static void describe(Describe<ProductInGameCurrencyLinkModel>&);
};

}
