#include "live/events/battlepass/BattlePassInGameController.h"

#include "core/registry/SceneComponentProvider.h"
#include "presentation/hud/InGameCircleProgress.h"

namespace game {

DESCRIBE(BattlePassInGameController) {
    d.base<Scriptlet>();
    d.field("accumulatableBoostController", &BattlePassInGameController::accumulatableBoostController);
}

void BattlePassInGameController::onActivateEvent() {
    listen<LevelStarted>({this, [this](const LevelStarted&) { eventController()->incrementAttempt(); }});
    listen<LevelWon>({this, [this](const LevelWon&) { eventController()->inGameWin(); }});
    if (eventController()->isGoldStatus()) startSteplet(helpAmulet());
}

Steplet BattlePassInGameController::helpAmulet() {
    while (!S::di<InGameCircleProgress>()) co_yield nullptr;
    auto amulet = S::di<InGameCircleProgress>();
    amulet->addSceneNode(accumulatableBoostController);
    amulet->multiplyProgressDelta(Random::shared().range(eventController()->multicolorMultiplierFrom(),
                                                         eventController()->multicolorMultiplierTo()));
}

}
