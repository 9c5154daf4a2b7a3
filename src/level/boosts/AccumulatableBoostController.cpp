/*
 * Waits for its turn on the board, then activates throwingBoost directly, unless the level is gone
 * or decided by then.
 */
#include "level/boosts/AccumulatableBoostController.h"

#include "core/registry/SceneComponentProvider.h"

namespace game {

DESCRIBE(AccumulatableBoostController) {
    d.base<Scriptlet>();
    d.field("throwingBoost", &AccumulatableBoostController::throwingBoost);
}

Steplet AccumulatableBoostController::throwBlock(Vec3 from) {
    auto session = S::di<AbstractInGameCycleController>();
    if (!session) co_return; // the player is leaving the level
    co_yield session->turn();
    if (session->currentGameResult() != GameResult::unknown) co_return;
    // Has to come before activate(), which may act at once and needs the new place.
    throwingBoost->startPosition = from;
    throwingBoost->activate();
}

}
