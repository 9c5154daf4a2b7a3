// In a level of an event's own: winning it brings the player to the next one.
#pragma once

#include "live/events/framework/BaseSinglePlayerInGameController.h"
#include "live/events/framework/SinglePlayerEventWithLevelsPack.h"
#include "presentation/Events.h"

namespace game {

class LevelsChainSingleEventInGameController
    : public BaseSinglePlayerInGameController<SinglePlayerEventWithLevelsPack> {
public:
    static void describe(Describe<LevelsChainSingleEventInGameController>&);

protected:
    void onActivateEvent() override;

private:
    void winLevel(const LevelWon&);
};

}
