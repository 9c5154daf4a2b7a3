#include "live/spare/StreakEventLobbyIcon.h"

#include "live/spare/StreakEventController.h"

namespace game {

DESCRIBE(StreakEventLobbyIcon) { d.base<BaseSinglePlayerEventIcon>(); }

void StreakEventLobbyIcon::onActivateEvent() {
    BaseSinglePlayerEventIcon::onActivateEvent();
    auto streak = singleEvent().as<StreakEventController>();
    if (streak && (streak->maxWonLevelsWithoutLose() > 0 || streak->tempProgress > 0))
        show();
    else
        hide();
}

}
