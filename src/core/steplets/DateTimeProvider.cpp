/*
 * Adds a stored correction to the device's clock; each way of setting the time ends in setNow,
 * which saves a changed correction and then tells listeners.
 */
#include "core/steplets/DateTimeProvider.h"

#include "engine/device/Device.h"
#include "engine/device/Prefs.h"

namespace game {

namespace {

DateTime deviceUtcNow() { return std::chrono::floor<std::chrono::milliseconds>(Device::utcNow()); }
DateTime deviceNow() { return deviceUtcNow() + Device::utcOffset(); }

}

void DateTimeProvider::load() { correction_ = Prefs::getInt(prefsName); }

DateTime DateTimeProvider::now() { return deviceNow() + std::chrono::seconds(correction_); }
DateTime DateTimeProvider::utcNow() { return deviceUtcNow() + std::chrono::seconds(correction_); }

void DateTimeProvider::setNow(DateTime local) {
    // The cast cuts towards zero: 90.7 seconds ahead is stored as 90.
    int correction = int(std::chrono::duration_cast<std::chrono::seconds>(local - deviceNow()).count());
    // An unchanged correction is neither saved nor announced.
    if (correction_.exchange(correction) == correction) return;
    Prefs::setInt(prefsName, correction);
    Prefs::save();
    onDateTimeChanged.raise();
}

void DateTimeProvider::setUtcNow(DateTime utc) { setNow(utc + Device::utcOffset()); }
// The clock is read twice, but the few milliseconds between are cut to a correction of 0.
void DateTimeProvider::reset() { setNow(deviceNow()); }

}
