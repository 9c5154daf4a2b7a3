// A product as those see it who sell it.
#pragma once

#include "core/game.h"

namespace game {

enum class PriceType { RealCurrency, InAppCurrency }; // in a store, or with resources of the game

enum class ProductType { Consumable, NonConsumable, Subscription }; // as the stores know them

struct BaseProductPrice {
    std::string CurrencyName = {};
    std::string Value = {}; // as it is shown
    std::string NumericValue = {};
    bool Empty = false; // there is no price
};

class IPurchasableProduct {
public:
    virtual ~IPurchasableProduct() = default;

    std::string ProductName; // in the store
    std::string title, description;
    double PriceInLocalCurrency = 0;
    ProductType PurchaseType = ProductType::Consumable;
    std::string PurchaseResponseData;

    virtual BaseProductPrice GetProductPrice(PriceType priceType) const = 0;
};

}
