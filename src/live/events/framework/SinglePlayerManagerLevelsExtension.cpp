#include "live/events/framework/SinglePlayerManagerLevelsExtension.h"

#include "core/registry/ComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "data/entities/Player.h"
#include "live/events/framework/SinglePlayerEventManager.h"

namespace game {

DESCRIBE(SinglePlayerManagerLevelsExtension) {
    d.implements<SinglePlayerManagerExtension>().creates<SinglePlayerManagerExtension>();
}

void SinglePlayerManagerLevelsExtension::tryActivateEvents() {
    auto now = DateTimeProvider::now();
    int userLevel = Player::level();
    for (auto& info : calendar_->levelEventsInfos()) {
        auto event = manager_->getEventByName(info.name);
        if (event && userLevel >= info.level && event->hasRested(std::chrono::seconds(info.cooldown)))
            manager_->tryActivateEvent(event, now + std::chrono::seconds(info.duration));
    }
}

}
