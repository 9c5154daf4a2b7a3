// Unix times of the game's clock, and dates as the server writes them.
#pragma once

#include "core/util/DateTime.h"

namespace game {

class TimeUtils {
public:
    static constexpr int minuteSeconds = 60, hourSeconds = 3600, daySeconds = 86400;

    static int64_t getUnixTimeStamp(); // now
    static int64_t dateTime2UnixTimeStamp(DateTime date);
    static int64_t localToUnixTimeStamp(DateTime local); // by the offset of that day
    static DateTime unixTimeStamp2DateTime(int64_t seconds) {
        return DateTime(std::chrono::seconds(seconds));
    }

    // The span as a time of day: patterns as for dates. Whole days don't show.
    static std::string timeSpanToString(std::chrono::milliseconds span, std::string_view pattern);

    static DateTime parseMySQLDateTime(std::string_view text); // throws BadValue
    static std::string dateTimeToMySQLString(DateTime date) { return toText(date); }

    static int utcOffset(); // whole hours, -12 to 12
};

}
