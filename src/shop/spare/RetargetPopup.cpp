/*
 * A click opens the other game's store page, then writes down until when the popup is forbidden,
 * and closes it.
 */
#include "shop/spare/RetargetPopup.h"

#include "core/registry/ComponentProvider.h"
#include "core/steplets/TimeUtils.h"
#include "data/parameters/GameParameters.h"
#include "engine/device/Device.h"
#include "engine/device/Prefs.h"

namespace game {

DESCRIBE(RetargetPopup) {
    d.base<VexelUIPopup>();
    d.field("bundleId", &RetargetPopup::bundleId);
    d.field("storeApp", &RetargetPopup::storeApp);
    d.field("storePage", &RetargetPopup::storePage);
    d.call("OnPlayButtonClick", &RetargetPopup::onPlayButtonClick);
}

void RetargetPopup::onPlayButtonClick() {
    Device::openAddress((Device::platform() == Platform::Android ? storeApp : storePage) + bundleId);
    auto parameters = D::i<GameParameters>();
    int cooldown = TimeUtils::daySeconds;
    // The parameters may set another cooldown; without them it is a day. A click at 1000000 with
    // 86400 seconds stores 1086400.
    if (parameters) cooldown = parameters->data()["retargetBanner"].getInt("clickCooldown", cooldown);
    Prefs::setInt(forbiddenUntil, int(TimeUtils::getUnixTimeStamp() + cooldown));
    // Saved at once, since the player is just leaving for the store.
    Prefs::save();
    closePopup();
}

}
