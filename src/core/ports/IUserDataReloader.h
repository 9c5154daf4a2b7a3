// Brings the progress of the game server to this device when the player has another one there.
#pragma once

#include "core/game.h"
#include "engine/base/Action.h"

namespace game {

// What becomes of the progress on this device.
enum class ServerProgress {
    Replaces, // it is given up; what the player does until then comes on top of the new one
    Joins,    // both become one
    TakesTurn // it belongs to another account and stays there
};

class IUserDataReloader {
public:
    virtual ~IUserDataReloader() = default;

    // In an open session: calls back once the server has all that was done here, or can't be reached.
    virtual void sendAll(Action<bool> done) = 0;

    // The server's progress will come. Holds until reload() has succeeded, also after a restart, so the answer comes once it
    // is on the disk. Only a server that may have nothing is believed when it gives nothing.
    virtual void choose(ServerProgress progress, bool mayBeEmpty, Action<bool> done) = 0;

    // After a log-in of this player: brings the server's progress if it was chosen, or if the one here is somebody else's.
    // Calls back once; when the progress here stays, as soon as it is loaded. False: the server gave no whole one, and the
    // one here is what it was.
    virtual void reload(const std::string& userId, Action<bool> done) = 0;
};

}
