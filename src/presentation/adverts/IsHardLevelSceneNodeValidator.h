#pragma once

#include "goods/adverts/BaseAdsValidator.h"

namespace game {

// The level isn't a hard one.
class IsHardLevelSceneNodeValidator : public BaseAdsValidator {
public:
    bool validate() override;
    static void describe(Describe<IsHardLevelSceneNodeValidator>&);
};

}
