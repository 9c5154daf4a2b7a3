// The icon of a StreakEventController. It comes with the first streak.
#pragma once

#include "live/events/framework/BaseSinglePlayerEventIcon.h"

namespace game {

class StreakEventLobbyIcon : public BaseSinglePlayerEventIcon {
public:
    static void describe(Describe<StreakEventLobbyIcon>&);

protected:
    void onActivateEvent() override;
};

}
