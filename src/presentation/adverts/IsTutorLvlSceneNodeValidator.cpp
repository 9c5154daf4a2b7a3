/*
 * Lets an offer through when the popup's level has a board without hints; a missing popup, level
 * or board means no.
 */
#include "presentation/adverts/IsTutorLvlSceneNodeValidator.h"

namespace game {

DESCRIBE(IsTutorLvlSceneNodeValidator) {
    d.base<BaseAdsValidator>();
    d.field("targetsPopup", &IsTutorLvlSceneNodeValidator::targetsPopup);
}

bool IsTutorLvlSceneNodeValidator::validate() {
    auto level = targetsPopup ? targetsPopup->currentLevel() : nullptr;
    return level && level->inGame() && level->inGame()->hints.empty();
}

}
