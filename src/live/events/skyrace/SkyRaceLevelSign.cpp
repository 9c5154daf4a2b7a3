#include "live/events/skyrace/SkyRaceLevelSign.h"

#include "core/registry/ComponentProvider.h"
#include "live/events/skyrace/SkyRaceController.h"

namespace game {

DESCRIBE(SkyRaceLevelSign) {
    d.base<EventLevelSign>();
    d.field("look", &SkyRaceLevelSign::look);
    d.field("lvlCounter", &SkyRaceLevelSign::lvlCounter);
    d.field("place", &SkyRaceLevelSign::place);
}

// Who doesn't fly, or has no wind, sees none.
void SkyRaceLevelSign::inject(Ref<BaseSinglePlayerEvent> event) {
    EventLevelSign::inject(event);
    auto race = D::i<SkyRaceController>();
    auto& user = race->curUserData();
    look->setActive(user && !user->isAtTarget() && SkyRaceEvent::isInternetAvailable());
    if (!look->isActive()) return;
    lvlCounter->text = Text::format("{0}/{1}", user->playerScore(), race->maxEventLvlsProgress);
    place->text = Text::format("# {0}", user->playerPlace + 1);
}

}
