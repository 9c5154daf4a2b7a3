// It was offered here only so often lately.
#pragma once

#include "goods/adverts/BaseAdsValidator.h"

namespace game {

class VisitCountInTimeAdsValidator : public BaseAdsValidator {
public:
    int maxVisitCount = 1, visitIntervalInSeconds = 0;

    bool validate() override;
    static void describe(Describe<VisitCountInTimeAdsValidator>&);
};

}
