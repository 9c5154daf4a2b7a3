// Brings the game's ISocialNetworkService into being: a SocialClientSwitcher, at first with the client of the network whose kit the
// device has. Without any there is none, and nobody is asked to log in.
#pragma once

#include "core/game.h"
#include "core/ports/IStartService.h"
#include "engine/base/Type.h"

namespace game {

class SocialClients : public IStartService {
public:
    void make() override;
    static void describe(Describe<SocialClients>&);
};

// Once the lobby is there: who was logged in when the program ended is again.
class SocialSession : public IStartService {
public:
    void make() override;
    static void describe(Describe<SocialSession>&);
};

}
