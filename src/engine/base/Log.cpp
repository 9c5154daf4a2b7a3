/*
 * Filters a message, puts context and text together, writes the line to stderr and then raises it
 * to the handlers. Both entry points meet in put(), and the filter and stack switches are atomics,
 * so they may be changed while other threads log.
 */
#include "engine/base/Log.h"

#include "engine/base/Calls.h"
#include "engine/base/Error.h"
#include "engine/base/TypeName.h"

namespace engine {

namespace {

// Indexed by Level, as is hasStack, so both must keep the order of that enum.
constexpr const char* names[] = {"error", "assert", "warning", "info", "exception"};

std::atomic<Log::Level> filter{Log::Level::Exception};
std::atomic<bool> hasStack[]{true, true, false, false, true};

// With the filter at Warning, Error and Assert pass too and Log is held back.
bool isShown(Log::Level level) { return level == Log::Level::Exception || level <= filter; }

bool takesStack(Log::Level level) { return hasStack[static_cast<int>(level)]; }

void put(Log::Level level, std::string_view text, std::string_view context, const std::string& stack,
         bool isStackShown = true) {
    std::string message(context);
    if (!context.empty()) message += ": ";
    message += text;

    std::string line = names[static_cast<int>(level)];
    line.append(": ").append(message).append("\n").append(isStackShown ? stack : "");
    std::fwrite(line.data(), 1, line.size(), stderr); // in one piece, so that threads don't mix their lines

    thread_local bool isRaising = false;
    // A handler that logs comes back here on the same thread; its message is printed but not
    // raised, which would otherwise recurse without end.
    if (std::exchange(isRaising, true)) return;
    Log::received.raise(message, stack, level);
    isRaising = false;
}

}

void Log::write(Level level, std::string_view text, std::string_view context) {
    if (isShown(level))
        put(level, text, context, takesStack(level) ? Calls::names(Stack::here(1).toText()) : "");
}

void Log::exception(const std::exception& e, std::string_view context) {
    auto* error = dynamic_cast<const Error*>(&e);
    std::string stack = error ? error->stack() : Stack::here(1).toText();
    bool isNamed = takesStack(Level::Exception);
    put(Level::Exception, typeName(typeid(e)) + ": " + e.what(), context,
        isNamed ? Calls::names(stack) : stack, isNamed);
}

void Log::setFilter(Level last) { filter = last; }

void Log::setStack(Level level, bool on) { hasStack[static_cast<int>(level)] = on; }

}
