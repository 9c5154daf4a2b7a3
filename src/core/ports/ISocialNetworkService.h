// The social network through which the player is known.
#pragma once

#include "core/game.h"
#include "engine/base/Event.h"

namespace game {

class ISocialNetworkService {
public:
    virtual ~ISocialNetworkService() = default;
    virtual std::string SocialNetworkTag() const = 0; // such as "vk"
    virtual std::string UserId() const = 0;           // empty when nobody is logged in
    virtual Event<>& LoginCompleted() = 0;            // successfully
};

}
