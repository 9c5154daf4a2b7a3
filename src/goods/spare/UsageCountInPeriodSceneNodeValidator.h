// Only so many films were seen here in the time that counts for offers.
#pragma once

#include "goods/adverts/BaseAdsValidator.h"

namespace game {

class UsageCountInPeriodSceneNodeValidator : public BaseAdsValidator {
public:
    int count = 1, periodSeconds = 86400;

    bool validate() override;
    static void describe(Describe<UsageCountInPeriodSceneNodeValidator>&);
};

}
