// Keeps the signs of a scene as they are for a while.
#pragma once

#include "core/game.h"
#include "engine/base/Steplet.h"

namespace game {

class ITopPanelHolder {
public:
    virtual ~ITopPanelHolder() = default;
    virtual Steplet hold() = 0; // as long as it runs
};

}
