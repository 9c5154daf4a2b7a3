#pragma once

#include "level/Events.h"
#include "live/events/framework/BaseSinglePlayerInGameController.h"
#include "live/events/framework/RuxaBaseSinglePlayerEvent.h"

namespace game {

// The level hook of an event whose progress is just how many levels were won that count for it.
class LevelsProgressSingleEventInGameController
    : public BaseSinglePlayerInGameController<RuxaBaseSinglePlayerEvent> {
public:
    static void describe(Describe<LevelsProgressSingleEventInGameController>&);

protected:
    void onActivateEvent() override;

private:
    void winLevel(const LevelWon&);
};

}
