// Unix times of the game's clock, and dates as the server writes them.
#pragma once

#include "core/util/DateTime.h"

namespace game {

class TimeUtils {
public:
    static constexpr int MINUTE_SECONDS = 60, HOUR_SECONDS = 3600, DAY_SECONDS = 86400;

    static int GetUnixTimeStamp(); // now
    static int DateTime2UnixTimeStamp(DateTime date);
    static DateTime UnixTimeStamp2DateTime(int seconds) { return DateTime(std::chrono::seconds(seconds)); }

    // The span as a time of day: patterns as for dates. Whole days don't show.
    static std::string TimeSpanToString(std::chrono::milliseconds span, std::string_view pattern);

    static DateTime ParseMySQLDateTime(std::string_view text); // throws BadValue
    static std::string DateTimeToMySQLString(DateTime date) { return toText(date); }

    static int UTCOffset(); // whole hours, -12 to 12
};

}
