// Each won level that counts for an event brings it one step on.
#pragma once

#include "level/Events.h"
#include "live/events/framework/BaseSinglePlayerInGameController.h"
#include "live/events/framework/RuxaBaseSinglePlayerEvent.h"

namespace game {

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
