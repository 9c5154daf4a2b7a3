// Whether it is day or night on the island. Who shows something by night only asks, and asks again when it changes.
#pragma once

#include "core/game.h"
#include "engine/assets/Material.h"
#include "engine/base/Event.h"

namespace game {

class IDayTime {
public:
    virtual ~IDayTime() = default;

    virtual bool isDay() const = 0; // while one melts into the other: what was before
    // Its colour becomes that of the island's things.
    virtual void registerRuntimeMaterial(Ref<Material> material) = 0;

    // At the end of a change, whatever it has come to: `isDay` tells.
    Event<> dayStarted, nightStarted;
};

}
