// The game's clock: that of the device, moved by a correction in whole seconds that outlives the program. All rules
// that depend on the date read it. Main thread, but for reading.
#pragma once

#include "core/util/DateTime.h"
#include "engine/base/Event.h"

namespace game {

class DateTimeProvider {
public:
    static constexpr const char* prefsName = "dateTimeFix";

    static void load(); // reads the correction

    static DateTime now(); // local
    static DateTime utcNow();
    static void setNow(DateTime local);
    static void setUtcNow(DateTime utc);
    static int fix() { return correction_; } // the correction in seconds
    static void reset();                     // back to the device's clock

    static inline Event<> onDateTimeChanged;

private:
    static inline std::atomic<int> correction_ = 0;
};

}
