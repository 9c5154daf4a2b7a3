/*
 * Turns a profile into the flags of DebugModel and the engine's stack setting. init first derives
 * from it whether this is a bot, a developer's build and one with logs, then sets most flags from
 * these three answers.
 */
#include "core/log/DebugModel.h"

#include "engine/base/Describe.h"
#include "engine/base/Log.h"

namespace game {

DESCRIBE_ENUM(DebugModel::Settings, release, debug, bot, debugWithoutLogs, playtest);

void DebugModel::init(Settings profile) {
    // A number outside the enum, as from a cast, counts as release.
    if (profile < release || profile > playtest) profile = release;
    bool isBot = profile == bot, isDeveloping = profile == debug || isBot || profile == debugWithoutLogs;
    bool showsLogs = profile == debug || isBot;
    // Indexed by profile, so the order has to follow Settings.
    constexpr const char* notices[] = {"", "Setting up debug settings", "Setting up bot settings",
                                       "Setting up debug without log settings", ""};
    if (isDeveloping) Log::info(notices[profile]);

    disableHints = enableTimeScaleView = disableInGameAutoComplete = disableAnalytics = disableCrashReporter =
        isBot;
    crashReporterEnvironment =
        isDeveloping ? crashreporterDevelopmentEnvironment : crashreporterReleaseEnvironment;
    // debugWithoutLogs gets none of these three, but keeps the errors set in the next line.
    enableVexelLogs = enableVexelLogWarnings = logNetworkErrors = showsLogs;
    enableVexelLogErrors = allowDebugBoosters = showDebugUI = isDeveloping;
    useDebugServer = profile != release;
    allowDebugTools = isDeveloping && !isBot;
    if (profile == playtest) showFreePrices = true;

    using enum Log::Level;
    for (Log::Level level : {Error, Assert, Exception}) Log::setStack(level, isDeveloping);
}

}
