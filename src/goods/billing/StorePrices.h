// What a product costs in each country, as its line in content/products says. What the player's store asks for it is told by
// BillingManager; who counts in dollars goes by this.
#pragma once

#include "data/products/ProductModel.h"

namespace game {

class StorePrices {
public:
    static std::optional<double> find(const ProductModel& product, const std::string& currency);
    static double dollars(const ProductModel& product) { return find(product, "USD").value_or(0); }
};

}
