// Such a message from somebody else, as the network tells of it.
#pragma once

#include "net/social/FacebookAppInfo.h"
#include "net/social/FacebookUser.h"

namespace game {

class FacebookAppRequestObject : public FacebookGraphNode {
public:
    FacebookAppInfo applicationInfo;
    FacebookUser targetUser, fromUser;
    std::string message, createdTime, data;

    bool parse(const JSONNode& record) override; // false when it says too little
    void post(const Parameters&) override {}
};

}
