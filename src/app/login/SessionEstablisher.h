// Logs the player in when the lobby opens: to the social network of the last time, if he was logged in there, and to the
// game server, which waits for that, but 2 seconds at most.
#pragma once

#include "core/game.h"
#include "core/ports/IStartService.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class SessionEstablisher : public Scriptlet, public virtual IStartService {
public:
    static constexpr double patience = 2; // seconds

    bool tryStartLogin(); // true: an automatic log-in has begun

    void make() override;
    static void describe(Describe<SessionEstablisher>&);

private:
    Steplet logInOnServer();
};

}
