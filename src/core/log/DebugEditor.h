// Logs to the console also when the game's log is switched off. For tools of developers.
#pragma once

#include "core/game.h"
#include "engine/base/Log.h"

namespace game {

class DebugEditor {
public:
    static void Log(std::string_view message) { engine::Log::info(message); }
    static void Warning(std::string_view message) { engine::Log::warning(message); }
    static void Error(std::string_view message) { engine::Log::error(message); }
    static void Assert(bool condition, std::string_view message) {
        if (!condition) Error("Debug check failed: " + std::string(message));
    }
};

}
