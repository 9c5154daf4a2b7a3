/*
 * Passes vibration requests on to the device only while the settings can be found and have
 * vibration on; cancelling skips that check, so it works whatever the switch says.
 */
#include "ui/sound/VibrationController.h"

#include "core/registry/ComponentProvider.h"
#include "core/settings/GameSettings.h"
#include "engine/device/sdk/Sdk.h"

namespace game {

DESCRIBE(DeviceVibrationComponent) {
    d.base<Scriptlet>();
    d.call("Vibrate", &DeviceVibrationComponent::vibrate);
}

bool VibrationController::isVibrationAvailable() {
    auto settings = D::i<GameSettings>();
    return settings && settings->vibration();
}

void VibrationController::vibrate(int64_t milliseconds) {
    if (isVibrationAvailable()) Sdk::vibrator().vibrate(milliseconds);
}

void VibrationController::cancel() { Sdk::vibrator().cancel(); }

}
