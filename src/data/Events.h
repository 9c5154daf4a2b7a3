// What the data layer tells; core/eventbus/GameEvents.h says how.
#pragma once

#include "core/game.h"
#include "engine/base/Type.h"

namespace game {

// The player got some of a resource, or gave it away.
struct ResourceEvent {
    std::string type = "ResourceEvent", flowType, resourceCurrency;
    int amount = 0;
    std::string itemId;

    ResourceEvent() = default;
    ResourceEvent(std::string resource, int change, std::string itemId)
        : flowType(change < 0 ? "sink" : "source"), resourceCurrency(std::move(resource)),
          amount(std::abs(change)), itemId(std::move(itemId)) {}
    static void describe(Describe<ResourceEvent>&);
};

// Other devices brought the player further, or another progress has taken the place of this one.
struct ProgressReceived {
    static constexpr const char* eventName = "UserData.ProgressReceived";
    bool isJoined = false;      // what this device had and the player's other progress are one now
    bool isOtherPlayer = false; // that of another account has taken its place
    bool isAnother = false;     // either, or a new one of the same player: the old one is over
    bool isBegunAnew = false;   // by the player, here: the island opens anew by itself
    static void describe(Describe<ProgressReceived>&);
};

struct ResourceRestored : ResourceEvent { // with time
    static constexpr const char* eventName = "ResorceRestored";
    using ResourceEvent::ResourceEvent;
};

}
