// Brings back the moment that the last run asked for, before anything reads the player's files and settings.
#pragma once

#include "core/game.h"

namespace game {

struct ProgressAppDataReplacer {
    static constexpr const char* key = "checkPointToLoadName"; // the pref with its name
    static inline std::vector<std::string> additionalStringKeys;

    static void replace();
};

}
