#include "core/steplets/DateTimeProvider.h"

#include "engine/device/Device.h"
#include "engine/device/Prefs.h"

namespace game {

namespace {

DateTime deviceUtcNow() { return std::chrono::floor<std::chrono::milliseconds>(Device::utcNow()); }
DateTime deviceNow() { return deviceUtcNow() + Device::utcOffset(); }

}

void DateTimeProvider::Load() { fix = Prefs::getInt(PREFS_NAME); }

DateTime DateTimeProvider::Now() { return deviceNow() + std::chrono::seconds(fix); }
DateTime DateTimeProvider::UtcNow() { return deviceUtcNow() + std::chrono::seconds(fix); }

void DateTimeProvider::SetNow(DateTime local) {
    int correction = int(std::chrono::duration_cast<std::chrono::seconds>(local - deviceNow()).count());
    if (fix.exchange(correction) == correction) return;
    Prefs::setInt(PREFS_NAME, correction);
    Prefs::save();
    OnDateTimeChanged.raise();
}

void DateTimeProvider::SetUtcNow(DateTime utc) { SetNow(utc + Device::utcOffset()); }
void DateTimeProvider::Reset() { SetNow(deviceNow()); }

}
