// The level isn't one that is played for its reward alone.
#pragma once

#include "goods/adverts/BaseAdsValidator.h"

namespace game {

class IsBonusLevelSceneNodeValidator : public BaseAdsValidator {
public:
    bool validate() override;
    static void describe(Describe<IsBonusLevelSceneNodeValidator>&);
};

}
