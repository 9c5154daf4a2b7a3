/*
 * Lets an offer through when the running session has a level that is neither hard nor super hard;
 * without a session or level the answer is no.
 */
#include "presentation/adverts/IsHardLevelSceneNodeValidator.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/session/BaseInGameCycleController.h"
#include "models/config/HardLvlController.h"

namespace game {

DESCRIBE(IsHardLevelSceneNodeValidator) { d.base<BaseAdsValidator>(); }

bool IsHardLevelSceneNodeValidator::validate() {
    auto session = S::di<BaseInGameCycleController>();
    return session && session->currentLvl() &&
           !HardLvlController::isHardOrSuperHardLevel(*session->currentLvl());
}

}
