// Through this the game logs. Messages, warnings and errors can each be switched off: they then don't reach the
// console, but still the listeners of logMessageReceivedThreaded, such as the log file. Safe from any thread.
#pragma once

#include "core/game.h"
#include "engine/base/Log.h"

namespace game {

using LogType = engine::Log::Level;

class DebugConsole {
public:
    static void init(bool enableLogs, bool enableLogWarnings, bool enableLogErrors);

    // `className` names who speaks: "Board::no such cell". With consoleOnly a level that is off says nothing at all.
    static void log(std::string_view msg, LogType type = LogType::Log, bool consoleOnly = false);
    static void log(std::string_view className, std::string_view msg, LogType type = LogType::Log,
                    bool consoleOnly = false);
    static void log(const std::exception& ex, bool consoleOnly = false);

    // What the console doesn't show: message, stack (of errors), type. Raised on the thread that logs.
    static inline Event<std::string, std::string, LogType> logMessageReceivedThreaded;
};

}
