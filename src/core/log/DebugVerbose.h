// Short forms of DebugConsole.
#pragma once

#include "core/log/DebugConsole.h"

namespace game {

class DebugVerbose {
public:
    static void Log(std::string_view message) { DebugConsole::Log(message); }
    static void Warning(std::string_view message) { DebugConsole::Log(message, LogType::Warning); }
    static void Error(std::string_view message) { DebugConsole::Log(message, LogType::Error); }
    // A failed check goes out through Log, not Error, and the caller carries on. The message is
    // passed even when the check holds, so building it costs each time.
    static void Assert(bool condition, std::string_view message) {
        if (!condition) Log("Debug check failed: " + std::string(message));
    }
};

}
