#pragma once

#include "goods/adverts/BaseAdsValidator.h"

namespace game {

// The player has paid for nothing for a while.
class LastPurchaseAdsValidator : public BaseAdsValidator {
public:
    bool validate() override;
    static void describe(Describe<LastPurchaseAdsValidator>&);
};

}
