// The story needs the star of each level, or its end is out of reach. Two devices may have paid for the same task before they
// met, and a level that the player left behind for gold brought no star at first.
#pragma once

namespace game {

class MissingStars {
public:
    // Gives those that are missing, each once for all devices of the player.
    static void pay();
};

}
