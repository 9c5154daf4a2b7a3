// What is told for the reports alone; core/eventbus/GameEvents.h says how.
#pragma once

#include "core/game.h"
#include "engine/base/Type.h"

namespace game {

struct LevelProgress { // a quarter of the goals begins, is reached, or was too much
    static constexpr const char* eventName = "LevelProgress";
    std::string type = "ProgressionEvent", status, episode, level, milestone;
    std::optional<int> score = {}; // per cent of the goals
    static void describe(Describe<LevelProgress>&);
};

struct MoveCounted {
    static constexpr const char* eventName = "StartScenario.userStep";
    std::string userStep; // how many there were
    static void describe(Describe<MoveCounted>&);
};

}
