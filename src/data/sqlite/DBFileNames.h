// The databases that ship with the game.
#pragma once

namespace game {

struct DBFileNames {
    static constexpr const char *gems = "gems.sqlite", // the static entities
        *adaptivityLevels = "adaptivity_lvls.sqlite";  // boards, and which players get them
};

}
