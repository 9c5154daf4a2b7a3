// The level whose targets are shown teaches nothing.
#pragma once

#include "goods/adverts/BaseAdsValidator.h"
#include "presentation/popups/LevelTargetsPopup.h"

namespace game {

class IsTutorLvlSceneNodeValidator : public BaseAdsValidator {
public:
    Ref<LevelTargetsPopup> targetsPopup;

    bool validate() override;
    static void describe(Describe<IsTutorLvlSceneNodeValidator>&);
};

}
