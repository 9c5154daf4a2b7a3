/*
 * Describes three of the actions that follow a film to the scene; only DoVexelEventsAction adds a
 * field to those of its base.
 */
#include "goods/adverts/DoVexelEventsAction.h"
#include "goods/adverts/GiveDoubleRewardAction.h"
#include "goods/adverts/InvokeEventAdsAction.h"

namespace game {

DESCRIBE(DoVexelEventsAction) {
    d.base<AdvertisementWatchCompleteAction>();
    d.field("vexelEvent", &DoVexelEventsAction::vexelEvent);
}
DESCRIBE(GiveDoubleRewardAction) { d.base<AdvertisementWatchCompleteAction>(); }
DESCRIBE(InvokeEventAdsAction) { d.base<AdvertisementWatchCompleteAction>(); }

}
