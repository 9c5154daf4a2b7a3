// Short forms of DebugConsole.
#pragma once

#include "core/log/DebugConsole.h"

namespace game {

// Holds no state: the calls end in DebugConsole::log, and the method chosen only decides which
// LogType, if any, is passed along.
class DebugVerbose {
public:
    static void log(std::string_view message) { DebugConsole::log(message); }
    static void warning(std::string_view message) { DebugConsole::log(message, LogType::Warning); }
    static void error(std::string_view message) { DebugConsole::log(message, LogType::Error); }
    static void check(bool condition, std::string_view message) {
        // The text is joined only on failure, but the caller's message is evaluated either way.
        if (!condition) log("Debug check failed: " + std::string(message));
    }
};

}
