// Invites friends to the game, or tells them something about it.
#pragma once

#include "net/social/AppRequest.h"

namespace game {

class FacebookInviteRequest : public AppRequest {
public:
    using AppRequest::AppRequest;

protected:
    void send(Action<JSONNode> done) const override {
        FacebookSdkHelper::sendAppRequest(appRequestModel, std::move(done));
    }
};

}
