// Brings the player's progress on the game server to this device, if that was chosen. Nothing changes until all of it has
// arrived.
#pragma once

#include "core/ports/IUserDataReloader.h"
#include "engine/base/Steplet.h"

namespace game {

class UserDataReloader : public IUserDataReloader {
public:
    static constexpr int attempts = 3;
    static constexpr double pause = 3; // seconds between them

    void sendAll(Action<bool> done) override;
    void choose(ServerProgress progress, bool mayBeEmpty, Action<bool> done) override;
    void reload(const std::string& userId, Action<bool> done) override;

private:
    static Steplet runSending(Action<bool> done);
    static Steplet runChoice(ServerProgress progress, bool mayBeEmpty, Action<bool> done);
    static Steplet runReload(std::string userId, Action<bool> done);
};

}
