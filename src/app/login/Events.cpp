/*
 * Lists the fields of the log-in events, those of a base being taken over from its own
 * description.
 */
#include "app/login/Events.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE(SocialLoginBegin) { d.field("socialNetworkTag", &SocialLoginBegin::socialNetworkTag); }
DESCRIBE(SocialLoginComplete) { d.base<SocialLoginBegin>(); }
DESCRIBE(SocialLoginReward) {
    d.base<ResourceEvent>();
    d.field("itemType", &SocialLoginReward::itemType);
}

}
