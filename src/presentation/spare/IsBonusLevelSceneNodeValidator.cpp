/*
 * Passes only when a session has a current level and that level isn't a bonus one; with no session
 * or no level it fails.
 */
#include "presentation/spare/IsBonusLevelSceneNodeValidator.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/session/BaseInGameCycleController.h"
#include "models/catalogue/LvlModel.h"

namespace game {

DESCRIBE(IsBonusLevelSceneNodeValidator) { d.base<BaseAdsValidator>(); }

bool IsBonusLevelSceneNodeValidator::validate() {
    auto session = S::di<BaseInGameCycleController>();
    return session && session->currentLvl() && !session->currentLvl()->isBonusLevel();
}

}
