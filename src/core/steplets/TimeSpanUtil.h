// Spans of time for people: "2 weeks", "3 hours", "04:59".
#pragma once

#include "core/util/DateTime.h"

namespace game {

class TimeSpanUtil {
public:
    // The template, if there is one, is filled with the amount {0} and the unit {1}; below an hour with the minutes and
    // seconds {0}. Nothing for less than a second.
    static std::string getDateLabel(int seconds, bool round = false, const std::string& pattern = "");

    struct DateValues {
        int amount; // 0 below an hour: the label holds minutes and seconds
        std::string label;
    };
    static DateValues getDateValues(int seconds, bool round);

    static DateTime fromMillisecondsSinceUnixEpoch(int64_t milliseconds) {
        return DateTime(std::chrono::milliseconds(milliseconds));
    }
    static double getUtcOffset(DateTime date) { return double(date.time_since_epoch().count()); }

    // Units in milliseconds: convert(2, Day, Hour) is 48. The value is rounded to whole milliseconds.
    enum Unit { Millisecond = 1, Second = 1000, Minute = 60 * Second, Hour = 60 * Minute, Day = 24 * Hour };
    static double convert(double value, Unit from, Unit to) {
        return std::round(value * int(from)) / int(to);
    }
};

}
