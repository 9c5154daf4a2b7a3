/*
 * Subscribes to the boost's activation and shows the bubble then, unless the last one was too
 * recent.
 */
#include "level/spare/BoostBlobController.h"

#include "engine/scene/Time.h"

namespace game {

DESCRIBE(BoostBlobController) {
    d.base<BlobController>();
    d.field("_boost", &BoostBlobController::boost);
    d.field("_delay", &BoostBlobController::delay);
}

void BoostBlobController::registerSession(const Ref<AbstractInGameCycleController>&) {
    if (boost) boost->activateEventHandler.add({this, &BoostBlobController::onActivate});
}

void BoostBlobController::onActivate(const Ref<Boost>&) {
    // Only a shown bubble restarts the delay: with 3 seconds, activations at 0, 2 and 4 show it at
    // 0 and 4.
    if (Time::real() - lastTime_ <= delay) return;
    lastTime_ = Time::real();
    externalDisplay();
}

}
