// What log-ins tell; core/eventbus/GameEvents.h says how.
#pragma once

#include "data/Events.h"

namespace game {

// The tag names the network that is asked.
struct SocialLoginBegin {
    static constexpr const char* eventName = "ModulesController.SocialLoginBegin";
    std::string socialNetworkTag;
    static void describe(Describe<SocialLoginBegin>&);
};
// Has the tag from its base but an eventName of its own, which hides the inherited one. It is sent
// after a failure or a timeout, too.
struct SocialLoginComplete : SocialLoginBegin { // the network has answered
    static constexpr const char* eventName = "ModulesController.SocialLoginComplete";
    explicit SocialLoginComplete(std::string tag = {}) : SocialLoginBegin{std::move(tag)} {}
    static void describe(Describe<SocialLoginComplete>&);
};

struct SocialLoginReward : ResourceEvent { // for the first one
    static constexpr const char* eventName = "SocialLoginReward";
    using ResourceEvent::ResourceEvent;
    // A default that the inherited constructors leave in place; who needs another sets it
    // afterwards.
    std::string itemType = "socialLoginReward";
    static void describe(Describe<SocialLoginReward>&);
};

}
