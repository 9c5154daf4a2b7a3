// What the build is for. The start-up chooses a profile once; everything that differs between builds asks these flags.
#pragma once

#include "core/game.h"

namespace game {

class DebugModel {
public:
    enum Settings { release, debug, bot, debugWithoutLogs, playtest };

    static constexpr const char* CRASHREPORTER_DEVELOPMENT_ENVIRONMENT = "dev";
    static constexpr const char* CRASHREPORTER_RELEASE_ENVIRONMENT = "release";

    static void Init(Settings profile);

    static inline bool DisableHints = false;
    static inline bool EnableTimeScaleView = false;
    static inline bool DisableInGameAutoComplete = false;
    static inline bool DisableAnalytics = false;
    static inline bool DisableCrashReporter = false;
    static inline std::string CrashReporterEnvironment = CRASHREPORTER_RELEASE_ENVIRONMENT;
    static inline bool EnableVexelLogs = false;
    static inline bool EnableVexelLogWarnings = false;
    static inline bool EnableVexelLogErrors = false;
    static inline bool AllowDebugBoosters = false;
    static inline bool UseDebugServer = false;
    static inline bool LogNetworkErrors = false;
    static inline bool ShowDebugUI = false;
    static inline bool allowDebugTools = false;
    static inline bool showFreePrices = false;
};

}
