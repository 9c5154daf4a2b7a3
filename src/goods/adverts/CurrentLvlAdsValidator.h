#pragma once

#include "goods/adverts/BaseAdsValidator.h"

namespace game {

// The player has come far enough.
class CurrentLvlAdsValidator : public BaseAdsValidator {
public:
    int level = 1;

    bool validate() override;
    static void describe(Describe<CurrentLvlAdsValidator>&);
};

}
