// The social network through which the player is known.
#pragma once

#include "core/game.h"
#include "engine/base/Event.h"

namespace game {

class ISocialNetworkService {
public:
    virtual ~ISocialNetworkService() = default;
    virtual std::string socialNetworkTag() const = 0; // such as "vk"
    virtual std::string userId() const = 0;           // empty when nobody is logged in
    virtual Event<>& loginCompleted() = 0;            // successfully
};

}
