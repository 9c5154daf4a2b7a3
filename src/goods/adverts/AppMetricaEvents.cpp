/*
 * Sends level events to one analytics service, with the level number put in front of the caller's
 * data, and asks for them to be sent at once.
 */
#include "goods/adverts/AppMetricaEvents.h"

#include "core/log/DebugConsole.h"
#include "engine/device/sdk/Sdk.h"

namespace game {

static void report(const std::string& event, int level, const AppMetricaEvents::Data& data) {
    AppMetricaEvents::Data all{{"level_number", level}};
    // The first value of a key wins: a second "level_number" from the caller is logged as an error
    // and dropped, and the event still goes out.
    for (auto& [key, value] : data)
        if (std::ranges::count(all, key, &AppMetricaEvents::Data::value_type::first))
            DebugConsole::log("AppMetricaEvents", event + " already contain key " + key, LogType::Error);
        else
            all.emplace_back(key, value);
    auto& sdk = Sdk::analytics(AppMetricaEvents::service);
    sdk.event(event, all);
    sdk.sendNow();
}

void AppMetricaEvents::notifyLevelStart(int level, const Data& data) {
    report("game_start_level", level, data);
}
void AppMetricaEvents::notifyLevelCompleted(int level, bool completed, const Data& data) {
    report(completed ? "game_complete_level" : "game_fail_level", level, data);
}

}
