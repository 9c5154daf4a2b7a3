// What the board asks of the cameras of a level. Implemented by the presentation and found in the scene's registry; without
// it the play moves on at once.
#pragma once

#include "core/game.h"
#include "engine/base/Action.h"
#include "engine/base/Rect.h"

namespace game {

class ILevelCamera {
public:
    virtual ~ILevelCamera() = default;
    // Flies there, also when it is on its way to another place, and always says when it has arrived.
    virtual void focusSmoothly(Rect sector, Action<> arrived) = 0;
};

}
