/*
 * Counts down while the screen isn't touched and opens a popup once. A touch starts the count
 * anew, and an open popup halts it.
 */
#include "shop/spare/RuxaOfferScenario.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/entities/Player.h"
#include "engine/device/Input.h"
#include "engine/scene/Time.h"
#include "level/bubbles/BlobManager.h"
#include "models/config/FMResourcesController.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(RuxaOfferScenario) {
    d.base<Scriptlet>();
    d.field("popupBoostWait", &RuxaOfferScenario::popupBoostWait).tag("names", "popups");
    d.field("secondsToBoostPopup", &RuxaOfferScenario::secondsToBoostPopup);
}

void RuxaOfferScenario::onFrame() {
    if (Input::wentDown()) waitSeconds_ = secondsToBoostPopup;
    auto popups = D::i<IPopupManager>();
    if (popupBoostWaitShowed_ || !popups || popups->isPopupOpenedOrOpening()) return;
    waitSeconds_ -= float(Time::delta());
    auto bubbles = S::di<BlobManager>();
    // If blobs are still active when the time is up, the count stays below zero, and the first
    // frame without them goes on.
    if (waitSeconds_ >= 0 || !bubbles || bubbles->activeBlobAmount()) return;
    // Set before the level is checked, so a level that doesn't fit uses up the one chance too.
    popupBoostWaitShowed_ = true;
    if (FMResourcesController::isLevelForUnlock(Player::level())) popups->openPopup(popupBoostWait);
}

}
