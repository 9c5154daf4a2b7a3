/*
 * Splits seconds into an amount and a localized unit, trying weeks, days and hours in turn, and
 * falls back to minutes and seconds. The label then joins both, by the given pattern or a plain
 * one.
 */
#include "core/steplets/TimeSpanUtil.h"

#include "core/i18n/Localization.h"
#include "core/steplets/TimeUtils.h"
#include "engine/base/Maths.h"
#include "engine/base/Text.h"

namespace game {

std::string TimeSpanUtil::getDateLabel(int seconds, bool round, const std::string& pattern) {
    if (seconds < 1) return {};
    auto [amount, label] = getDateValues(seconds, round);
    // A unit without a text gives an empty label rather than a bare number.
    if (label.empty()) return {};
    if (amount == 0) return pattern.empty() ? label : Text::format(pattern, label);
    return Text::format(pattern.empty() ? "{0} {1}" : pattern, amount, label);
}

TimeSpanUtil::DateValues TimeSpanUtil::getDateValues(int seconds, bool round) {
    double days = convert(seconds, Second, Day), hours = convert(seconds, Second, Hour);
    auto isFew = [](int n) { return n >= 2 && n <= 4; }; // a form of its own in some languages

    // Weeks are rounded even if round is false: 10 days are 1.43 weeks and show as one.
    int count = int(roundEven(days / 7));
    // Four days are 0.57 weeks and would round to one as well; the second test leaves spans up to
    // six days to the day unit.
    if (count >= 1 && days > 6)
        return {count, Localization::get(count == 1     ? "week_1_time"
                                         : isFew(count) ? "week_234_time"
                                                        : "week_n_time")};
    // With round, 23 hours and 40 minutes are 0.99 days and become one day; without it they stay
    // 23 hours.
    count = round ? int(roundEven(days)) : int(days);
    if (count >= 1)
        return {count, Localization::get(count == 1     ? "day_time"
                                         : isFew(count) ? "days_2_4_time"
                                                        : "days_time")};
    count = round ? int(roundEven(hours)) : int(hours);
    // Hours go by their last digit, except from 10 to 19: 22 takes the form for few, 12 the
    // general one.
    bool isTeen = count / 10 == 1;
    if (count >= 1)
        return {count, count == 1                     ? Localization::get("hour_time")
                       : isFew(count % 10) && !isTeen ? Localization::get("hours_2_4_time")
                                                      : Localization::get("hours_time", count)};
    // Reached with no full hour, or when rounding gives none: with round, 40 minutes already count
    // as an hour, but 20 minutes show as 20:00.
    return {0, TimeUtils::timeSpanToString(std::chrono::seconds(seconds), "mm:ss")};
}

}
