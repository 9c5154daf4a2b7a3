// Multiplies what the player gets of some resources, while an event runs. The event registers it.
#pragma once

#include "core/game.h"

namespace game {

class IMultiplier {
public:
    virtual ~IMultiplier() = default;
    virtual int getByName(const std::string& resourceName) const = 0; // 1 for all others
};

}
