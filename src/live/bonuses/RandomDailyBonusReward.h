#pragma once

#include "data/products/ProductModel.h"

namespace game {

// What a gift box may hold.
struct RandomDailyBonusReward {
    std::shared_ptr<ProductModel> product;
    float weight = 1;       // of the chance that it is drawn
    bool canDouble = false; // for a film
};

}
