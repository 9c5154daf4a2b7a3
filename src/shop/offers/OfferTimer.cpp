/*
 * Makes a short text of a number of seconds, with localized units.
 */
#include "shop/offers/OfferTimer.h"

#include "core/i18n/Localization.h"
#include "engine/base/Text.h"

namespace game {

std::string OfferTimer::format(double seconds) {
    constexpr int minute = 60, hour = 60 * minute, day = 24 * hour;
    auto part = [](int number, const char* unit) { return Text::toText(number) + Localization::get(unit); };
    // Fractions are cut off: 83159.9 becomes 83159, which is 1385 whole minutes, so "23h 5m". From
    // a day on, hours are dropped.
    int left = int(seconds), minutes = left / minute % 60;
    if (left >= day) return part(left / day, "days_icon");
    if (left >= hour) return part(left / hour, "hours_icon") + " " + part(minutes, "minutes_icon");
    return part(minutes, "minutes_icon") + " " + part(left % minute, "seconds_icon");
}

}
