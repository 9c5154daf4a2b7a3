// Only so many films were seen here in this session.
#pragma once

#include "goods/adverts/BaseAdsValidator.h"

namespace game {

class UsageCountInSessionAdsValidator : public BaseAdsValidator {
public:
    bool validate() override;
    static void describe(Describe<UsageCountInSessionAdsValidator>&);
};

}
