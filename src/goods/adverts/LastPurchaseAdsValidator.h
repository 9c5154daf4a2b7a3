// The player has paid for nothing for a while.
#pragma once

#include "goods/adverts/BaseAdsValidator.h"

namespace game {

class LastPurchaseAdsValidator : public BaseAdsValidator {
public:
    bool validate() override;
    static void describe(Describe<LastPurchaseAdsValidator>&);
};

}
