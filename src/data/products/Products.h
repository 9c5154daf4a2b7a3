// The catalogue of what can be granted or sold, content/products/, by name:
//
//   auto product = Products::named("first_day");        // as it is sold
//   auto gift = Products::named("first_day")->asGift(); // nobody pays for it
#pragma once

#include "data/products/ProductModel.h"

namespace game {

class Products {
public:
    static std::shared_ptr<ProductModel> named(const std::string& name); // throws an Error when there is none
};

}
