// The player has been here before; each new one of these counts as a visit.
#pragma once

#include "goods/adverts/BaseAdsValidator.h"

namespace game {

class IsNotFirstVisitAdsValidator : public BaseAdsValidator {
public:
    bool increaseVisitCount = true;
    int validCount = 2;

    bool validate() override;
    static void describe(Describe<IsNotFirstVisitAdsValidator>&);

protected:
    void initialize() override;
};

}
