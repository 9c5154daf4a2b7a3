/*
 * Reads a date in the forms of parseDateTime or, failing that, as month/day/year, which is put
 * into year-first form and parsed again.
 */
#include "data/profile/ProfileJson.h"

namespace game {

DateTime ProfileJson::readDate(const std::string& text) {
    using namespace std::chrono;
    if (auto date = parseDateTime(text)) return *date;
    int month = 0, day = 0, year = 0, hour = 0, minute = 0, second = 0;
    char half[3] = "";
    // What sscanf doesn't reach stays 0, so a date without a time means midnight.
    std::sscanf(text.c_str(), "%2d/%2d/%4d %2d:%2d:%2d %2s", &month, &day, &year, &hour, &minute, &second,
                half);
    // 12 AM becomes 0, 12 PM stays 12 and 3 PM becomes 15.
    if (*half) hour = hour % 12 + (std::string_view(half) == "PM" ? 12 : 0);
    auto date = parseDateTime(Text::format("{0}-{1}-{2} {3}:{4}:{5}", Text::toText(year, "0000"),
                                           Text::toText(month, "00"), Text::toText(day, "00"),
                                           Text::toText(hour, "00"), Text::toText(minute, "00"),
                                           Text::toText(second, "00")));
    if (!date) throw BadValue("no date: " + text);
    return *date;
}

}
