// The player's place among the friends: the level to be won next.
#pragma once

#include "core/game.h"

namespace game {

class PlayerLevel {
public:
    static int now();
    static int shown(int level); // who has won all levels stands at the last one
};

}
