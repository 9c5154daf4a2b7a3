// Something that takes its time and can be waited for.
#pragma once

#include "core/game.h"
#include "engine/base/Steplet.h"

namespace game {

class IAwaitable {
public:
    virtual ~IAwaitable() = default;
    virtual Steplet execute() = 0; // starts it; a routine that yields the result waits for the end
};

}
