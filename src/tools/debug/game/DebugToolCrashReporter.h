// Makes what the makers of the game get a report of: an exception, and a game that stands still.
#pragma once

#include "tools/debug/BaseDebugComponent.h"

namespace game {

class DebugToolCrashReporter : public BaseDebugComponent {
public:
    static constexpr double standstill = 12; // seconds

    void onGenerateReportClick();
    void onGenerateANRClick();
    static void describe(Describe<DebugToolCrashReporter>&);
};

}
