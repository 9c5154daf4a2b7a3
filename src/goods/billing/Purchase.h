// What somebody wants to buy: the product as the player saw it, and what the feature that sells it notes of it.
#pragma once

#include "goods/claims/Claims.h"

namespace game {

struct Purchase {
    std::shared_ptr<ProductModel> product; // a copy when its goods were replaced
    Claim claim = {};
};

}
