#include "presentation/adverts/DidNotRestoreMovesSceneNodeValidator.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/session/BaseInGameCycleController.h"

namespace game {

DESCRIBE(DidNotRestoreMovesSceneNodeValidator) { d.base<BaseAdsValidator>(); }

bool DidNotRestoreMovesSceneNodeValidator::validate() {
    auto session = S::di<BaseInGameCycleController>();
    return session && session->preloseCount() <= 1;
}

}
