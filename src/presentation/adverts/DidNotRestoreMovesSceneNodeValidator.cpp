/*
 * Lets an offer through while a LoseScenario is registered whose prelose counter is at most one;
 * without a scenario the answer is no.
 */
#include "presentation/adverts/DidNotRestoreMovesSceneNodeValidator.h"

#include "core/registry/SceneComponentProvider.h"
#include "presentation/scenarios/LoseScenario.h"

namespace game {

DESCRIBE(DidNotRestoreMovesSceneNodeValidator) { d.base<BaseAdsValidator>(); }

bool DidNotRestoreMovesSceneNodeValidator::validate() {
    auto loss = S::di<LoseScenario>();
    return loss && loss->preloseCounter() <= 1; // also when moves and time ran out together
}

}
