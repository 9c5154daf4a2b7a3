/*
 * Describes the fields of the shop's events by name. The derived ones take over those of
 * OfferEvent through base and add their own; OfferActivated has none to add.
 */
#include "shop/Events.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE(OfferEvent) {
    d.field("offerName", &OfferEvent::offerName);
    d.field("startTime", &OfferEvent::startTime);
    d.field("expirationTime", &OfferEvent::expirationTime);
}
DESCRIBE(OfferShown) {
    d.base<OfferEvent>();
    d.field("displayName", &OfferShown::displayName);
}
DESCRIBE(OfferFinished) {
    d.base<OfferEvent>();
    d.field("finishTime", &OfferFinished::finishTime);
}
DESCRIBE(OfferButtonClicked) {
    d.base<OfferEvent>();
    d.field("buttonName", &OfferButtonClicked::buttonName);
}

}
