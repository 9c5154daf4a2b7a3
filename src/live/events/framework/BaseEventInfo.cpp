#include "live/events/framework/BaseEventInfo.h"

#include "engine/base/Text.h"

namespace game {

using std::chrono::days, std::chrono::floor, std::chrono::year;

DateTime CalendarCycle::getZeroDayForDate(DateTime date) const {
    return date - days(getCalendarDayForDate(date)) - (date - floor<days>(date));
}

int CalendarCycle::getCalendarDayForDate(DateTime date) const {
    auto passed = (floor<days>(date) - floor<days>(zeroDay)).count();
    int length = std::max(1, weeksInterval) * 7;
    return int((passed % length + length) % length);
}

EventInfo::EventInfo(std::string name, const CalendarCycle& cycle, Time start, Time end)
    : BaseEventInfo(std::move(name)), cycle_(cycle), start_(start), length_(end - start) {
    if (length_ <= Time()) length_ += days(std::max(1, cycle.weeksInterval) * 7);
}

EventWindow EventInfo::windowFor(DateTime now) const {
    const auto cycle = days(std::max(1, cycle_.weeksInterval) * 7);
    DateTime start = cycle_.getZeroDayForDate(now) + start_ - cycle; // the last one may still run
    while (start + length_ <= now) start += cycle;
    return {start, start + length_};
}

EventWindow FixedEventInfo::windowFor(DateTime now) const {
    auto date = std::chrono::year_month_day(floor<days>(now));
    for (year first = date.year() - std::chrono::years(1);; ++first) {
        DateTime start = std::chrono::sys_days(first / start_);
        DateTime end = std::chrono::sys_days((end_ < start_ ? first + std::chrono::years(1) : first) / end_);
        if (now < end) return {start, end};
    }
}

static EventInfo::Time readTime(const std::string& text) { // "3 10:00:00"
    int day = 0, hours = 0, minutes = 0, seconds = 0, length = 0;
    if (std::sscanf(text.c_str(), "%d %d:%d:%d%n", &day, &hours, &minutes, &seconds, &length) != 4 ||
        size_t(length) != text.size() || day < 0)
        throw BadValue("no day and time: " + text);
    return days(day) + std::chrono::hours(hours) + std::chrono::minutes(minutes) +
           std::chrono::seconds(seconds);
}

static std::chrono::month_day readDate(const std::string& text) { // "20.12"; what may follow isn't read
    unsigned day = 0, month = 0;
    std::sscanf(text.c_str(), "%u.%u", &day, &month);
    std::chrono::month_day date = std::chrono::month(month) / std::chrono::day(day);
    if (!date.ok() || date == std::chrono::February / 29) throw BadValue("no date of each year: " + text);
    return date;
}

std::unique_ptr<BaseEventInfo> EventInfoFactory::create(const JSONNode& row, const CalendarCycle& cycle) {
    auto text = [&](const char* key) { return row.containsKey(key) ? row[key].value() : "0 00:00:00"; };
    if (row.containsKey("fixed"))
        return std::make_unique<FixedEventInfo>(row["fixed"].value(), readDate(text("start")),
                                                readDate(text("end")));
    if (!row.containsKey("name")) throw BadValue("an event without a name");
    return std::make_unique<EventInfo>(row["name"].value(), cycle, readTime(text("start")),
                                       readTime(text("end")));
}

}
