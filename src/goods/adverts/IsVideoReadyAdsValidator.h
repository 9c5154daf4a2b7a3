// There is a film to be seen.
#pragma once

#include "goods/adverts/BaseAdsValidator.h"

namespace game {

class IsVideoReadyAdsValidator : public BaseAdsValidator {
public:
    bool validate() override;
    static void describe(Describe<IsVideoReadyAdsValidator>&);
};

}
