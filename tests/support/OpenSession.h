// A player who is logged in, with the id "1".
#pragma once

#include "core/ports/IAuthorizationServerApi.h"

namespace game {

// Plays a session that is open from the start: login() ignores its flag and at once raises
// loginSuccessCompletedEvent() with whatever `user` holds then, so listeners have to be attached
// before it.
class OpenSession : public IAuthorizationServerApi {
public:
    SessionState currentSessionState() const override { return SessionState::Opened; }
    void login(bool) override {
        JSONClass answer;
        answer["userId"] = user;
        loggedIn_.raise(answer);
    }
    const std::string& userId() const override { return user; }
    Event<JSONNode>& loginSuccessCompletedEvent() override { return loggedIn_; }

    std::string user = "1";

private:
    Event<JSONNode> loggedIn_;
};

}
