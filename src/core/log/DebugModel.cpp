#include "core/log/DebugModel.h"

#include "engine/base/Describe.h"
#include "engine/base/Log.h"

namespace game {

DESCRIBE_ENUM(DebugModel::Settings, release, debug, bot, debugWithoutLogs, playtest);

void DebugModel::Init(Settings profile) {
    if (profile < release || profile > playtest) profile = release;
    bool isBot = profile == bot, isDeveloping = profile == debug || isBot || profile == debugWithoutLogs;
    bool showsLogs = profile == debug || isBot;
    constexpr const char* notices[] = {"", "Setting up debug settings", "Setting up bot settings",
                                       "Setting up debug without log settings", ""};
    if (isDeveloping) Log::info(notices[profile]);

    DisableHints = EnableTimeScaleView = DisableInGameAutoComplete = DisableAnalytics = DisableCrashReporter =
        isBot;
    CrashReporterEnvironment =
        isDeveloping ? CRASHREPORTER_DEVELOPMENT_ENVIRONMENT : CRASHREPORTER_RELEASE_ENVIRONMENT;
    EnableVexelLogs = EnableVexelLogWarnings = LogNetworkErrors = showsLogs;
    EnableVexelLogErrors = AllowDebugBoosters = ShowDebugUI = isDeveloping;
    UseDebugServer = profile != release;
    allowDebugTools = isDeveloping && !isBot;
    if (profile == playtest) showFreePrices = true;

    using enum Log::Level;
    for (Log::Level level : {Error, Assert, Exception}) Log::setStack(level, isDeveloping);
}

}
