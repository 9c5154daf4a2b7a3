// Replaces the progress on this device by that of the game server.
#pragma once

#include "core/game.h"
#include "engine/base/Action.h"

namespace game {

class IUserDataReloader {
public:
    virtual ~IUserDataReloader() = default;
    // Calls back once. False: the server didn't answer, and the progress is what it was.
    virtual void reload(Action<bool> done) = 0;
};

}
