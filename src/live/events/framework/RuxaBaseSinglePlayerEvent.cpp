#include "live/events/framework/RuxaBaseSinglePlayerEvent.h"

#include "models/catalogue/EpisodeModel.h"
#include "models/catalogue/SeasonModel.h"

namespace game {

DESCRIBE(RuxaBaseSinglePlayerEvent) {
    d.base<SimpleSinglePlayerEvent>();
    d.field("preLosePopupName", &RuxaBaseSinglePlayerEvent::preLosePopupName).tag("names", "popups");
    d.field("DontShowLoseAgain", &RuxaBaseSinglePlayerEvent::dontShowLoseAgain);
    d.field("goalsSign", &RuxaBaseSinglePlayerEvent::goalsSign);
}

bool RuxaBaseSinglePlayerEvent::isTargetLevel(const LvlModel& level) const {
    auto episode = level.episode();
    return episode && episode->season() && episode->season()->isMain();
}

}
