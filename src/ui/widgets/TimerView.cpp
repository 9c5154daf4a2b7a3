/*
 * Writes a span of seconds into a label on each frame, taken from a timer if there is one and
 * otherwise from the number given to initStatic. textFor picks the two or three largest units that
 * matter, and each branch fills the same six places of a localised format. Subclasses decide where
 * the text goes.
 */
#include "ui/widgets/TimerView.h"

#include "core/i18n/Localization.h"
#include "engine/base/Text.h"

namespace game {

namespace {

constexpr int minute = 60, hour = 60 * minute, day = 24 * hour;

std::string twoDigits(int number) { return (number < 10 ? "0" : "") + std::to_string(number); }

}

DESCRIBE(TimerViewLogic) {
    d.base<Scriptlet>();
    d.field("separator", &TimerViewLogic::separator);
    d.field("useTimeLocalization", &TimerViewLogic::useTimeLocalization);
    d.field("localizedFormatKey", &TimerViewLogic::localizedFormatKey);
    d.field("roundToDays", &TimerViewLogic::roundToDays);
    d.field("hoursToRound", &TimerViewLogic::hoursToRound);
    d.field("useTimeLocalizationForRound", &TimerViewLogic::useTimeLocalizationForRound);
    d.field("roundFormatKey", &TimerViewLogic::roundFormatKey);
}
DESCRIBE(TimerView) {
    d.base<TimerViewLogic>();
    d.field("label", &TimerView::label);
}

void TimerViewLogic::onFrame() {
    // Rounding up keeps a started second on show: 0.2 seconds left still reads as 1, and 0 appears
    // only when the time is over.
    setLabelText(textFor(timer_ ? int(std::ceil(timer_->timeToStop())) : staticTime_));
}

std::string TimerViewLogic::textFor(int seconds) const {
    auto unit = [this](const char* key) { return useTimeLocalization ? Localization::get(key) : separator; };
    auto fill = [](const std::string& formatKey, auto&&... parts) {
        return Text::format(Localization::get(formatKey), parts...);
    };
    const std::string& key = localizedFormatKey;
    // Fills the places {4} and {5} where there are only two units, so a format that names them
    // shows nothing there.
    std::string none;
    int minutes = seconds % hour / minute;
    // The limit itself belongs to this branch: with hoursToRound at 24, 86400 seconds are 24 hours
    // and not one day. 18245 seconds give 5, "04" and "05".
    if (roundToDays && seconds <= hoursToRound * hour) {
        auto roundUnit = [this](const char* name, const std::string& other) {
            return useTimeLocalizationForRound ? Localization::get(name) : other;
        };
        return fill(roundFormatKey.empty() ? key : roundFormatKey, seconds / hour,
                    roundUnit("hours_icon", separator), twoDigits(minutes),
                    roundUnit("minutes_icon", separator), twoDigits(seconds % minute),
                    roundUnit("seconds_icon", ""));
    }
    // With roundToDays whatever is above the limit comes here, even less than a day: with a limit
    // of 12 hours, 50000 seconds give 0 days and 13 hours.
    if (roundToDays || seconds >= day) {
        int hours = seconds % day / hour;
        // Hours are padded only without rounding: 93600 seconds give 1 day and "02" hours, or "2"
        // with roundToDays.
        return fill(key, seconds / day, unit("days_icon"),
                    roundToDays ? std::to_string(hours) : twoDigits(hours), unit("hours_icon"), none, none);
    }
    if (seconds >= hour)
        return fill(key, seconds / hour, unit("hours_icon"), twoDigits(minutes), unit("minutes_icon"), none,
                    none);
    return fill(key, minutes, unit("minutes_icon"), twoDigits(seconds % minute), unit("seconds_icon"), none,
                none);
}

}
