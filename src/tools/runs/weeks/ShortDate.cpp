/*
 * Turns a point in time into a short English day, with no locale involved.
 */
#include "tools/runs/weeks/ShortDate.h"

#include "engine/base/Text.h"

namespace game {

std::string ShortDate::of(DateTime time) {
    static constexpr std::array days{"Sun", "Mon", "Tue", "Wed", "Thu", "Fri", "Sat"};
    static constexpr std::array months{"Jan", "Feb", "Mar", "Apr", "May", "Jun",
                                       "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"};
    // Both calendar types need whole days. c_encoding() counts from Sunday as 0, but months count
    // from 1, hence the -1 below.
    auto day = std::chrono::floor<std::chrono::days>(time);
    std::chrono::year_month_day date(day);
    return Text::format("{0} {1,2} {2}", days[std::chrono::weekday(day).c_encoding()], unsigned(date.day()),
                        months[unsigned(date.month()) - 1]);
}

}
