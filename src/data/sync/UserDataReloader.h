// Replaces the player's progress by that of the game server, if that was chosen. Nothing changes until all of it has
// arrived.
#pragma once

#include "core/ports/IUserDataReloader.h"
#include "engine/base/Steplet.h"

namespace game {

class UserDataReloader : public IUserDataReloader {
public:
    static constexpr int attempts = 3;
    static constexpr double pause = 3; // seconds between them

    void choose(bool isServers, bool mayBeEmpty, Action<bool> done) override;
    void reload(Action<bool> done) override;

private:
    static Steplet runChoice(bool isServers, bool mayBeEmpty, Action<bool> done);
    static Steplet runReload(Action<bool> done);
};

}
