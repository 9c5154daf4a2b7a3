#include "live/events/luckyhours/LuckyHoursInGameController.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/session/scenarios/RuxaPreWinExploder.h"

namespace game {

DESCRIBE(LuckyHoursInGameController) { d.base<Scriptlet>(); }

static Ref<RuxaPreWinExploder> endShow() {
    auto session = S::di<AbstractInGameCycleController>();
    return session ? session->node()->get<RuxaPreWinExploder>() : nullptr;
}

void LuckyHoursInGameController::onActivateEvent() {
    auto exploder = endShow();
    auto level = exploder ? S::di<AbstractInGameCycleController>()->currentLvl() : nullptr;
    if (level && eventController()->isTargetLevel(*level))
        exploder->addMultiplier(eventController()->name(), eventController()->goldMultiplier());
}

void LuckyHoursInGameController::onDeactivateEvent() {
    if (auto exploder = endShow()) exploder->removeMultiplier(eventController()->name());
}

void LuckyHoursInGameController::onDestroy() {
    if (eventController()) onDeactivateEvent();
    BaseSinglePlayerInGameController::onDestroy();
}

}
