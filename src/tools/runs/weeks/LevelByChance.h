// A level without its board: seven of ten are won, the others lost. The player comes back to the island as from any other.
#pragma once

#include "core/game.h"
#include "engine/base/Random.h"

namespace game {

class LevelByChance {
public:
    static void play(Random& chance);
};

}
