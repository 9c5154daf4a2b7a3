/*
 * Converts dates to Unix seconds and back to text, with the current time from DateTimeProvider and
 * offsets from the device.
 */
#include "core/steplets/TimeUtils.h"

#include "core/steplets/DateTimeProvider.h"
#include "engine/base/Value.h"
#include "engine/device/Device.h"

namespace game {

int64_t TimeUtils::getUnixTimeStamp() { return dateTime2UnixTimeStamp(DateTimeProvider::utcNow()); }

int64_t TimeUtils::dateTime2UnixTimeStamp(DateTime date) {
    // The cast cuts off the fraction: 1.9 seconds become 1.
    return std::chrono::duration_cast<std::chrono::seconds>(date.time_since_epoch()).count();
}

int64_t TimeUtils::localToUnixTimeStamp(DateTime local) {
    // The first offset, asked with the local time, only leads to a moment near the right UTC one;
    // the second, asked with that, is used. The two can differ around a change to or from summer
    // time.
    auto offset = Device::utcOffset(local - Device::utcOffset(local));
    return dateTime2UnixTimeStamp(local - offset);
}

std::string TimeUtils::timeSpanToString(std::chrono::milliseconds span, std::string_view pattern) {
    // The span is added to a midnight, so 90 minutes read as 01:30, and 25 hours as 1 hour.
    return toText(DateTime(std::chrono::sys_days(std::chrono::year(2000) / 1 / 1)) + span, pattern);
}

DateTime TimeUtils::parseMySQLDateTime(std::string_view text) {
    auto date = parseDateTime(text, "yyyy-MM-dd HH:mm:ss");
    if (!date) throw BadValue("this is no date: " + std::string(text));
    return *date;
}

int TimeUtils::utcOffset() {
    // Part hours are dropped, so 5:30 gives 5, and an offset of 13 hours is held at 12.
    return std::clamp(int(std::chrono::duration_cast<std::chrono::hours>(Device::utcOffset()).count()), -12,
                      12);
}

}
