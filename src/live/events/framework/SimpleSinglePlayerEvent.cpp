#include "live/events/framework/SimpleSinglePlayerEvent.h"

#include "core/eventbus/GameEvents.h"
#include "core/steplets/TimeUtils.h"
#include "data/entities/AbstractGEManager.h"

namespace game {

DESCRIBE(RewardSettings) {
    d.field("levelProgress", &RewardSettings::levelProgress);
    d.field("productName", &RewardSettings::productName).tag("names", "products");
}
DESCRIBE(SimpleSinglePlayerEvent) { d.base<BaseSinglePlayerEvent>(); }

std::shared_ptr<ProductModel> RewardSettings::product() const {
    return D::i<AbstractGEManager>()->getModelManager()->getModel<ProductModel>(productName);
}

bool SimpleSinglePlayerEvent::startNewEvent() {
    if (!BaseSinglePlayerEvent::startNewEvent()) return false;
    SinglePlayerEventStarted started{name(), int(TimeUtils::getUnixTimeStamp()),
                                     int(TimeUtils::dateTime2UnixTimeStamp(endDateTime()))};
    analyticsStartNewEvent(started);
    notify(started);
    return true;
}

bool SimpleSinglePlayerEvent::deactivate() {
    SinglePlayerEventStopped stopped{name(), int(TimeUtils::getUnixTimeStamp())};
    analyticsDeactivate(stopped);
    notify(stopped);
    return BaseSinglePlayerEvent::deactivate();
}

}
