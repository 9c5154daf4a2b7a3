// The player has come far enough.
#pragma once

#include "goods/adverts/BaseAdsValidator.h"

namespace game {

class CurrentLvlAdsValidator : public BaseAdsValidator {
public:
    int level = 1;

    bool validate() override;
    static void describe(Describe<CurrentLvlAdsValidator>&);
};

}
