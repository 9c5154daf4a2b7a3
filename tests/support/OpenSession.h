#pragma once

#include "core/ports/IAuthorizationServerApi.h"

namespace game {

// A player who is logged in, with the id "1".
class OpenSession : public IAuthorizationServerApi {
public:
    SessionState currentSessionState() const override { return SessionState::Opened; }
    void login(bool) override { loggedIn_.raise({}); }
    const std::string& userId() const override { return user_; }
    Event<JSONNode>& loginSuccessCompletedEvent() override { return loggedIn_; }

private:
    std::string user_ = "1";
    Event<JSONNode> loggedIn_;
};

}
