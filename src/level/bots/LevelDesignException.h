// The way in which a level is made keeps the simulation from playing it.
#pragma once

#include "core/game.h"
#include "engine/base/Error.h"

namespace game {

class LevelDesignException : public Error {
public:
    using Error::Error;
};

}
