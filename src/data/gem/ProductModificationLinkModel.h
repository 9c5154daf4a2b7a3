// Says that a product grants a modification.
#pragma once

#include "data/gem/IProductLinkModel.h"

namespace game {

class ProductModificationLinkModel : public GEModel, public IProductLinkModel {
public:
    using GEModel::GEModel;

    int Modification = 0, Product = 0; // their ids

    int GetProductID() const override { return Product; }
    bool HasNameField() const override { return false; }

    static void describe(Describe<ProductModificationLinkModel>&);
};

// Says that a modification is a part of what a product costs in the game.
class ProductInGameCurrencyLinkModel : public ProductModificationLinkModel {
public:
    using ProductModificationLinkModel::ProductModificationLinkModel;
    bool HasNameField() const override { return true; }
    static void describe(Describe<ProductInGameCurrencyLinkModel>&);
};

}
