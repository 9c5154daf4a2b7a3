// The databases that ship with the game.
#pragma once

namespace game {

struct DBFileNames {
    static constexpr const char *Gems = "gems.sqlite", // the static entities
        *AdaptivityLevels = "adaptivity_lvls.sqlite";  // boards, and which players get them
};

}
