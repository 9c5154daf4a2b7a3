#include "core/steplets/TimeUtils.h"

#include "core/steplets/DateTimeProvider.h"
#include "engine/base/Value.h"
#include "engine/device/Device.h"

namespace game {

int TimeUtils::GetUnixTimeStamp() { return DateTime2UnixTimeStamp(DateTimeProvider::UtcNow()); }

int TimeUtils::DateTime2UnixTimeStamp(DateTime date) {
    return int(std::chrono::duration_cast<std::chrono::seconds>(date.time_since_epoch()).count());
}

std::string TimeUtils::TimeSpanToString(std::chrono::milliseconds span, std::string_view pattern) {
    return toText(DateTime(std::chrono::sys_days(std::chrono::year(2000) / 1 / 1)) + span, pattern);
}

DateTime TimeUtils::ParseMySQLDateTime(std::string_view text) {
    auto date = parseDateTime(text, "yyyy-MM-dd HH:mm:ss");
    if (!date) throw BadValue("this is no date: " + std::string(text));
    return *date;
}

int TimeUtils::UTCOffset() {
    return std::clamp(int(std::chrono::duration_cast<std::chrono::hours>(Device::utcOffset()).count()), -12,
                      12);
}

}
