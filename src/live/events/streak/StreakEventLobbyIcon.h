#pragma once

#include "live/events/framework/BaseSinglePlayerEventIcon.h"

namespace game {

// The icon of a StreakEventController. It comes with the first streak.
class StreakEventLobbyIcon : public BaseSinglePlayerEventIcon {
public:
    static void describe(Describe<StreakEventLobbyIcon>&);

protected:
    void onActivateEvent() override;
};

}
