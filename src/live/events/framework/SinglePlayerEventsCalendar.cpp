#include "live/events/framework/SinglePlayerEventsCalendar.h"

#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "data/parameters/GameParameters.h"

namespace game {

ChainInfo ChainInfo::create(const JSONNode& row) {
    if (!row.containsKey("name") || !row.containsKey("cooldown"))
        throw BadValue("a name and a cooldown are needed");
    auto number = [&](const char* key) { return row.containsKey(key) ? row[key].asInt() : -1; };
    return {row["name"].value(), number("cooldown"), number("duration"), number("level")};
}

SinglePlayerEventsCalendar::SinglePlayerEventsCalendar() {
    if (auto parameters = D::i<GameParameters>())
        parameters->onChanged.add({this, &SinglePlayerEventsCalendar::updateCalendar});
    updateCalendar();
}

SinglePlayerEventsCalendar::~SinglePlayerEventsCalendar() {
    if (auto parameters = D::i<GameParameters>())
        parameters->onChanged.remove({this, &SinglePlayerEventsCalendar::updateCalendar});
}

template<class Row, class Read>
static std::vector<Row> readRows(const GameParametersCollection& data, const char* key, Read read) {
    std::vector<Row> rows;
    for (auto& row : data.toJson(key).childs()) try {
            rows.push_back(read(row));
        } catch (const std::exception& e) {
            DebugConsole::log("SinglePlayerEventsCalendar", row.toString() + " is left out: " + e.what(),
                              LogType::Warning);
        }
    return rows;
}

void SinglePlayerEventsCalendar::updateCalendar() {
    auto parameters = D::i<GameParameters>();
    auto data = parameters ? parameters->data()[calendarKey] : GameParametersCollection();
    CalendarCycle cycle{data.getDateTime("zeroDay", "2019-05-06 00:00:00"), data.getInt("weeksInterval", 12)};
    eventInfos_ = readRows<std::unique_ptr<BaseEventInfo>>(
        data, "events", [&](auto& row) { return EventInfoFactory::create(row, cycle); });
    chainInfos_ = readRows<ChainInfo>(data, "chain", ChainInfo::create);
    levelEventsInfos_ = readRows<ChainInfo>(data, "levelEvents", ChainInfo::create);
    onUpdate.raise();
}

auto SinglePlayerEventsCalendar::getActiveEvents(DateTime now) const -> Windows {
    Windows active;
    for (auto& info : eventInfos_)
        if (info->itsShowTime(now) &&
            std::ranges::find(active, info->name, &Windows::value_type::first) == active.end())
            active.emplace_back(info->name, info->windowFor(now));
    return active;
}

std::string SinglePlayerEventsCalendar::getFeast(DateTime now) const {
    auto feast = std::ranges::find_if(eventInfos_,
                                      [&](auto& info) { return info->isFeast() && info->itsShowTime(now); });
    return feast == eventInfos_.end() ? "" : (*feast)->name;
}

// Who has exchanged its start and its end, and sees that later, has the run begin at the end of the right window.
std::optional<EventWindow> SinglePlayerEventsCalendar::getWindowOfRun(const std::string& name,
                                                                      DateTime begun) const {
    std::optional<EventWindow> around;
    for (auto& info : eventInfos_) {
        if (info->name != name) continue;
        auto window = info->windowFor(begun - std::chrono::milliseconds(1));
        if (window.start == begun) return window;
        if (window.end == begun) around = window;
    }
    return around;
}

std::optional<EventWindow> SinglePlayerEventsCalendar::getNearestWindowForEvent(const std::string& name,
                                                                                DateTime now) const {
    std::optional<EventWindow> nearest;
    for (auto& info : eventInfos_) {
        if (info->name != name) continue;
        auto window = info->windowFor(now);
        if (window.start <= now) window = info->windowFor(window.end);
        if (!nearest || window.start < nearest->start) nearest = window;
    }
    return nearest;
}

std::optional<DateTime> SinglePlayerEventsCalendar::getNearestStartDateTimeForEvent(const std::string& name,
                                                                                    DateTime now) const {
    auto window = getNearestWindowForEvent(name, now);
    return window ? std::optional(window->start) : std::nullopt;
}

}
