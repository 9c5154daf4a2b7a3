// The game's clock: that of the device, moved by a correction in whole seconds that outlives the program. All rules
// that depend on the date read it. Main thread, but for reading.
#pragma once

#include "core/util/DateTime.h"
#include "engine/base/Event.h"

namespace game {

class DateTimeProvider {
public:
    static constexpr const char* PREFS_NAME = "dateTimeFix";

    static void Load(); // reads the correction

    static DateTime Now(); // local
    static DateTime UtcNow();
    static void SetNow(DateTime local);
    static void SetUtcNow(DateTime utc);
    static int Fix() { return fix; } // the correction in seconds
    static void Reset();             // back to the device's clock

    static inline Event<> OnDateTimeChanged;

private:
    static inline std::atomic<int> fix = 0;
};

}
