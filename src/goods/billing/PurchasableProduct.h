// A product as a store reports it.
#pragma once

#include "data/products/IPurchasableProduct.h"

namespace game {

struct PurchasableProduct : IPurchasableProduct {
    std::string currencyType;
    bool realPrice = false;

    PurchasableProduct() = default;
    explicit PurchasableProduct(const IPurchasableProduct& other)
        : PurchasableProduct(other.productName, other.description, other.title) {}
    PurchasableProduct(std::string name, std::string about, std::string titleText) {
        productName = std::move(name);
        description = std::move(about);
        title = std::move(titleText);
    }

    BaseProductPrice getProductPrice(PriceType) const override { return {}; }
};

}
