// Nothing was bought to go on with this level: it is nearly lost for the first time, if at all.
#pragma once

#include "goods/adverts/BaseAdsValidator.h"

namespace game {

class DidNotRestoreMovesSceneNodeValidator : public BaseAdsValidator {
public:
    bool validate() override;
    static void describe(Describe<DidNotRestoreMovesSceneNodeValidator>&);
};

}
