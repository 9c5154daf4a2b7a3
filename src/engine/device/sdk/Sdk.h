// What only a real device has. Where there is none, stand-ins answer; a test or a device puts its own in place.
#pragma once

#include "engine/device/sdk/VibratorSdk.h"

namespace engine {

class Sdk {
public:
    static VibratorSdk& vibrator() { return *vibrator_; }
    static void set(std::unique_ptr<VibratorSdk> vibrator) { vibrator_ = std::move(vibrator); }

private:
    static inline std::unique_ptr<VibratorSdk> vibrator_ = std::make_unique<VibratorSdk>();
};

}
