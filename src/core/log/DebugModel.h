// What the build is for. The start-up chooses a profile once; everything that differs between builds asks these flags.
#pragma once

#include "core/game.h"

namespace game {

// The flags start with the values that init(release) gives, so code that asks before init sees a
// release. They are plain statics without a lock: init has to be done before other threads read
// them.
class DebugModel {
public:
    // init checks the range by the first and last value and uses the value as an index, so a new
    // profile needs a notice there too.
    enum Settings { release, debug, bot, debugWithoutLogs, playtest };

    static constexpr const char* crashreporterDevelopmentEnvironment = "dev";
    static constexpr const char* crashreporterReleaseEnvironment = "release";

    static void init(Settings profile);

    static inline bool disableHints = false;
    static inline bool enableTimeScaleView = false;
    static inline bool disableInGameAutoComplete = false;
    static inline bool disableAnalytics = false;
    static inline bool disableCrashReporter = false;
    static inline std::string crashReporterEnvironment = crashreporterReleaseEnvironment;
    static inline bool enableVexelLogs = false;
    static inline bool enableVexelLogWarnings = false;
    static inline bool enableVexelLogErrors = false;
    static inline bool allowDebugBoosters = false;
    static inline bool useDebugServer = false;
    static inline bool logNetworkErrors = false;
    static inline bool showDebugUI = false;
    static inline bool allowDebugTools = false;
    static inline bool showFreePrices = false;
};

}
