// What a gift box may hold.
#pragma once

#include "data/products/ProductModel.h"

namespace game {

struct RandomDailyBonusReward {
    std::shared_ptr<ProductModel> product;
    float weight = 1;       // of the chance that it is drawn
    bool canDouble = false; // for a film
};

}
