// The level isn't a hard one.
#pragma once

#include "goods/adverts/BaseAdsValidator.h"

namespace game {

class IsHardLevelSceneNodeValidator : public BaseAdsValidator {
public:
    bool validate() override;
    static void describe(Describe<IsHardLevelSceneNodeValidator>&);
};

}
