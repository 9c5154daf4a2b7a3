// When what the game server says may take effect: the player is in the lobby, and nothing is open or being said.
#pragma once

#include "core/game.h"

namespace game {

class QuietMoment {
public:
    static bool isNow();

    // For a routine: co_yield QuietMoment();
    bool keepWaiting() const { return !isNow(); }
};

}
