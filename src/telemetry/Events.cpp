/*
 * Lists the fields of the telemetry events under the names by which they are known outside the
 * code.
 */
#include "telemetry/Events.h"

#include "core/eventbus/OptionalField.h"

namespace game {

DESCRIBE(LevelProgress) {
    d.field("Type", &LevelProgress::type);
    d.field("ProgressionStatus", &LevelProgress::status);
    // The three numbered names hold the episode, the level and the milestone, in that order.
    d.field("progression01", &LevelProgress::episode);
    d.field("progression02", &LevelProgress::level);
    d.field("progression03", &LevelProgress::milestone);
    optionalField(d, "Score", &LevelProgress::score);
}
DESCRIBE(MoveCounted) { d.field("userStep", &MoveCounted::userStep); }

DESCRIBE(DeepLinkEvent) {
    d.field("deepLink", &DeepLinkEvent::deepLink);
    d.field("typeOf", &DeepLinkEvent::typeOf);
}
// This event and DeepLinkActionEnded each add one field to the two that they take over from
// DeepLinkEvent.
DESCRIBE(DeepLinkReceived) {
    d.base<DeepLinkEvent>();
    d.field("receiverName", &DeepLinkReceived::receiverName);
}
DESCRIBE(DeepLinkActionEnded) {
    d.base<DeepLinkEvent>();
    d.field("actionResult", &DeepLinkActionEnded::actionResult);
}

}
