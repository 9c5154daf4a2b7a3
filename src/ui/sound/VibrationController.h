// Shakes the device, if the player likes that.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class VibrationController {
public:
    static bool isVibrationAvailable(); // switched on
    static void vibrate(int64_t milliseconds);
    static void cancel();
};

// For buttons and animators.
class DeviceVibrationComponent : public Scriptlet {
public:
    void vibrate(int64_t milliseconds) { VibrationController::vibrate(milliseconds); }
    static void describe(Describe<DeviceVibrationComponent>&);
};

}
