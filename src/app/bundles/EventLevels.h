// The levels of a live event, which come with its bundle.
#pragma once

#include "core/game.h"
#include "engine/base/Steplet.h"

namespace game {

class EventLevels {
public:
    static Steplet unpack(std::string bundle); // into the catalogue, where they are called "buoys/1"
};

}
