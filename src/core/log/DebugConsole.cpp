/*
 * Sends a message one of two ways: to the engine's log when its level is switched on, otherwise to
 * the listeners of logMessageReceivedThreaded, unless the caller wants the console only. init sets
 * the three switches, which isShown reads anew for each message.
 */
#include "core/log/DebugConsole.h"

#include "engine/base/Error.h"
#include "engine/base/TypeName.h"

namespace game {

// Atomic, since init may change them while other threads log.
static std::atomic<bool> showsLogs{true}, showsWarnings{true}, showsErrors{true};

static bool isError(LogType type) { return type == LogType::Error || type == LogType::Exception; }

static bool isShown(LogType type) {
    if (isError(type)) return showsErrors;
    return type == LogType::Warning ? showsWarnings : showsLogs;
}

void DebugConsole::init(bool enableLogs, bool enableLogWarnings, bool enableLogErrors) {
    showsLogs = enableLogs;
    showsWarnings = enableLogWarnings;
    showsErrors = enableLogErrors;
}

void DebugConsole::log(std::string_view msg, LogType type, bool consoleOnly) {
    log("", msg, type, consoleOnly);
}

void DebugConsole::log(std::string_view className, std::string_view msg, LogType type, bool consoleOnly) {
    // The test for listeners spares the copy and the stack when nobody listens. Listeners get msg
    // without className.
    if (isShown(type))
        engine::Log::write(type, std::string(className).append("::").append(msg));
    else if (!consoleOnly && !logMessageReceivedThreaded.isEmpty())
        logMessageReceivedThreaded.raise(std::string(msg), isError(type) ? Stack::here(1).toText() : "",
                                         type);
}

void DebugConsole::log(const std::exception& ex, bool consoleOnly) {
    if (isShown(LogType::Exception)) {
        engine::Log::exception(ex);
    } else if (!consoleOnly) {
        // An Error carries a stack of its own; for other exceptions the stack of this call has to
        // do.
        auto* error = dynamic_cast<const Error*>(&ex);
        std::string stack = error ? error->stack() : Stack::here(1).toText();
        // The type's name is the message here; what() goes in front of the stack, as "reason ::
        // stack".
        logMessageReceivedThreaded.raise(typeName(typeid(ex)), ex.what() + (" :: " + stack),
                                         LogType::Exception);
    }
}

}
