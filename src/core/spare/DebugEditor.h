// Logs to the console also when the game's log is switched off. For tools of developers.
#pragma once

#include "core/game.h"
#include "engine/base/Log.h"

namespace game {

class DebugEditor {
public:
    static void log(std::string_view message) { engine::Log::info(message); }
    static void warning(std::string_view message) { engine::Log::warning(message); }
    static void error(std::string_view message) { engine::Log::error(message); }
    static void check(bool condition, std::string_view message) {
        if (!condition) error("Debug check failed: " + std::string(message));
    }
};

}
