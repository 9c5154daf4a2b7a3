// Levels that the player left behind for gold when that brought no star yet. The story needs the star of each level, or its
// end is out of reach.
#pragma once

namespace game {

class SkippedLevels {
public:
    // Gives those that are missing, each once for all devices of the player.
    static void payStars();
};

}
