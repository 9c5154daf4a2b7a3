// Replaces the progress on this device by that of the game server, if that one was chosen.
#pragma once

#include "core/game.h"
#include "engine/base/Action.h"

namespace game {

class IUserDataReloader {
public:
    virtual ~IUserDataReloader() = default;

    // Which one the player goes on with. Holds until reload() has succeeded, also after a restart, so the answer comes once
    // it is on the disk. Only a server that may have nothing is believed when it gives nothing.
    virtual void choose(bool isServers, bool mayBeEmpty, Action<bool> done) = 0;

    // Calls back once; when the progress here stays, as soon as it is loaded. False: the server gave no whole one, and the
    // one here is what it was.
    virtual void reload(Action<bool> done) = 0;
};

}
