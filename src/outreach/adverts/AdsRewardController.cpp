/*
 * Switches between two button nodes by whether a film may be offered now. The count and the time
 * of the films seen lie in Prefs, so they outlast a restart. Each completed purchase updates both,
 * then checkShowAds picks the button again.
 */
#include "outreach/adverts/AdsRewardController.h"

#include "core/steplets/TimeUtils.h"
#include "engine/device/Prefs.h"
#include "engine/scene/SceneNode.h"

namespace game {

DESCRIBE(AdsRewardController) {
    d.base<Scriptlet>();
    d.field("adsProductController", &AdsRewardController::adsProductController);
    d.field("adsButtonOn", &AdsRewardController::adsButtonOn);
    d.field("adsButtonOff", &AdsRewardController::adsButtonOff);
    d.field("adsShowTimes", &AdsRewardController::adsShowTimes);
    d.field("adsShowHours", &AdsRewardController::adsShowHours);
    d.field("prefsDateKey", &AdsRewardController::prefsDateKey);
    d.field("prefsCountKey", &AdsRewardController::prefsCountKey);
}

void AdsRewardController::onStart() {
    if (!adsProductController) return;
    listen(adsProductController->purchasingCompleted, {this, &AdsRewardController::onPurchaseComplete});
    checkShowAds();
}

void AdsRewardController::checkShowAds() {
    bool isOffered = needToShowAds();
    if (adsButtonOn) adsButtonOn->setActive(isOffered);
    if (adsButtonOff) adsButtonOff->setActive(!isOffered);
}

bool AdsRewardController::needToShowAds() {
    if (!adsProductController->isPurchaseAvailable()) return false;
    // Without a stored date, now stands in and the age is 0. With 4 hours the count restarts at an
    // age of 14400 seconds; at 14399 a third film still blocks.
    int now = int(TimeUtils::getUnixTimeStamp()), last = Prefs::getInt(prefsDateKey, now);
    // A film that is yet to come was seen while the clock was ahead.
    if (now < last || now - last >= adsShowHours * 3600) Prefs::setInt(prefsCountKey, 0);
    return Prefs::getInt(prefsCountKey) < adsShowTimes;
}

void AdsRewardController::onPurchaseComplete() {
    // Each film moves the date, so the hours run from the last one, not the first.
    Prefs::setInt(prefsDateKey, int(TimeUtils::getUnixTimeStamp()));
    Prefs::setInt(prefsCountKey, Prefs::getInt(prefsCountKey) + 1);
    Prefs::save();
    checkShowAds();
}

}
