// What most of the game asks of its player.
#pragma once

#include "data/entities/AbstractGEUserDataManager.h"

namespace game {

class Player {
public:
    static std::shared_ptr<AbstractGEUserDataManager> data(); // null until the game has read it
    static int level();                                       // to be won next; 0 until then
};

}
