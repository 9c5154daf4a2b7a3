/*
 * Derives the device's start time from two clocks each frame and raises an event when it jumps.
 */
#include "core/steplets/AppStateListener.h"

#include "core/steplets/DateTimeProvider.h"
#include "engine/device/Device.h"

namespace game {

DESCRIBE(AppStateListener) { d.base<Scriptlet>(); }

void AppStateListener::onFrame() {
    auto local = Device::utcNow() + Device::utcOffset();
    followClocks(std::chrono::duration<double>(local.time_since_epoch()).count(), Device::uptime());
}

void AppStateListener::followClocks(double time, double uptime) {
    constexpr double tolerance = 5; // devices correct their clock a little by themselves
    // Clock 1000 and uptime 100 give 900; clock 1060 at uptime 101 gives 959, and 59 exceeds the
    // tolerance. The first call compares the value with itself.
    double started = time - uptime, before = std::exchange(deviceStarted_, started).value_or(started);
    if (std::abs(started - before) > tolerance) DateTimeProvider::onDateTimeChanged.raise();
}

}
