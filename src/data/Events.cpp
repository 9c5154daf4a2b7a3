/*
 * Lists the fields of two events under the names by which descriptions know them.
 */
#include "data/Events.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE(ProgressReceived) {
    d.field("isJoined", &ProgressReceived::isJoined);
    d.field("isOtherPlayer", &ProgressReceived::isOtherPlayer);
    d.field("isAnother", &ProgressReceived::isAnother);
    d.field("isBegunAnew", &ProgressReceived::isBegunAnew);
}
DESCRIBE(ResourceEvent) {
    // This key has a capital letter, unlike the member and the other keys.
    d.field("Type", &ResourceEvent::type);
    d.field("flowType", &ResourceEvent::flowType);
    d.field("resourceCurrency", &ResourceEvent::resourceCurrency);
    d.field("amount", &ResourceEvent::amount);
    d.field("itemId", &ResourceEvent::itemId);
}

}
