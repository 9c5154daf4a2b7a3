// The log-in session on the game server.
#pragma once

#include "core/ports/IServerApi.h"
#include "core/ports/ServerApiCallbacks.h"
#include "engine/base/Event.h"

namespace game {

enum class SessionState { Opening, Opened, Closing, Closed, WaitingForSync };

class IAuthorizationServerApi : public virtual IServerApi {
public:
    virtual SessionState currentSessionState() const = 0;
    // An automatic log-in is one that the player didn't ask for.
    virtual void login(bool automatic) = 0;
    virtual void noteAnswer() {} // the server has answered a call for which one has to be logged in
    virtual const std::string& userId() const = 0;             // empty until the server tells it
    virtual Event<JSONNode>& loginSuccessCompletedEvent() = 0; // with the server's answer
};

}
