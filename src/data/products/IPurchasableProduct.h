// A product as those see it who sell it.
#pragma once

#include "core/game.h"

namespace game {

enum class PriceType { RealCurrency, InAppCurrency }; // in a store, or with resources of the game

enum class ProductType { Consumable, NonConsumable, Subscription }; // as the stores know them

struct BaseProductPrice {
    std::string currencyName = {};
    std::string value = {}; // as it is shown
    std::string numericValue = {};
    bool empty = false; // there is no price
};

class IPurchasableProduct {
public:
    virtual ~IPurchasableProduct() = default;

    std::string productName; // in the store
    std::string title, description;
    double priceInLocalCurrency = 0;
    ProductType purchaseType = ProductType::Consumable;
    std::string purchaseResponseData;

    virtual BaseProductPrice getProductPrice(PriceType priceType) const = 0;
};

}
