#pragma once

#include "goods/adverts/BaseAdsValidator.h"
#include "presentation/popups/LevelTargetsPopup.h"

namespace game {

// The level whose targets are shown teaches nothing.
class IsTutorLvlSceneNodeValidator : public BaseAdsValidator {
public:
    Ref<LevelTargetsPopup> targetsPopup;

    bool validate() override;
    static void describe(Describe<IsTutorLvlSceneNodeValidator>&);
};

}
