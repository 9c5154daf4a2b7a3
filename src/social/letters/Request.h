// A kind of letter, as the game server lists them.
#pragma once

#include "core/game.h"

namespace game {

struct Request {
    int id = 0;
    std::string type; // such as "ask_life"
    int cooldown = 0; // seconds for which a letter of the player stays listed
};

}
