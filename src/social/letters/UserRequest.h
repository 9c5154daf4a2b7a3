// A letter between the player and a friend.
#pragma once

#include "core/ports/ISocialUser.h"
#include "social/letters/Request.h"

namespace game {

struct UserRequest {
    int requestId = 0;       // the number of its kind
    std::string to;          // the receiver, by the id in the social network
    std::optional<int> id;   // its own number; the server gives it
    std::string fromId;      // the sender
    SocialUserPtr fromUser;  // who that is
    std::string requestType; // the name of its kind

    int amount = 0; // of what it has brought

    UserRequest() = default;
    UserRequest(const Request& kind, const ISocialUser& receiver)
        : requestId(kind.id), to(receiver.id()), requestType(kind.type) {}

    bool isRead() const; // on this device
    void setRead(bool isRead) const;

    JSONNode toJSON() const;
    static UserRequest fromJSON(const JSONNode& record); // throws when its kind can't be read
};
using UserRequests = std::vector<UserRequest>;

}
