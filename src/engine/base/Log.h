// What the program says to its developers. Safe from any thread.
//
// A message that the filter holds back goes nowhere. The others are written to the standard error output and
// raised as `received`, on the thread that logs. What its handlers log themselves isn't raised anew.
#pragma once

#include "engine/base/Event.h"

namespace engine {

class Log {
public:
    enum class Level { Error, Assert, Warning, Log, Exception };

    // `context` names who speaks; it stands before the text.
    [[gnu::noinline]] static void write(Level level, std::string_view text, std::string_view context = {});
    static void info(std::string_view text, std::string_view context = {}) {
        write(Level::Log, text, context);
    }
    static void warning(std::string_view text, std::string_view context = {}) {
        write(Level::Warning, text, context);
    }
    static void error(std::string_view text, std::string_view context = {}) {
        write(Level::Error, text, context);
    }
    // With the stack of the place that threw, if it's one of our errors.
    [[gnu::noinline]] static void exception(const std::exception& e, std::string_view context = {});

    static inline Event<std::string, std::string, Level> received; // message, stack (may be empty), level

    // The last level that is let through, in the order of Level. Exceptions always are.
    static void setFilter(Level last);
    // Whether messages of a level come with the stack of their place. At first all do but Warning and Log. That of an
    // exception is raised in any case, without it as plain addresses.
    static void setStack(Level level, bool on);
};

}
