// Not more than so many levels were won in this session.
#pragma once

#include "goods/adverts/BaseAdsValidator.h"

namespace game {

class WinLvlInSessionSceneNodeValidator : public BaseAdsValidator {
public:
    int winLevelsCount = 1;

    bool validate() override;
    static void describe(Describe<WinLvlInSessionSceneNodeValidator>&);
};

}
