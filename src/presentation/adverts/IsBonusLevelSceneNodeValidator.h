#pragma once

#include "goods/adverts/BaseAdsValidator.h"

namespace game {

// The level isn't one that is played for its reward alone.
class IsBonusLevelSceneNodeValidator : public BaseAdsValidator {
public:
    bool validate() override;
    static void describe(Describe<IsBonusLevelSceneNodeValidator>&);
};

}
