// Lends a level what the kites bring, and tells them how it ends.
#pragma once

#include "level/Events.h"
#include "live/events/framework/BaseSinglePlayerInGameController.h"
#include "live/events/streak/StreakEvent.h"

namespace game {

class StreakInGameController : public BaseSinglePlayerInGameController<StreakEvent> {
public:
    static void describe(Describe<StreakInGameController>&);

protected:
    void onActivateEvent() override;

private:
    Steplet lendBoosts();
    void onStarted(const LevelStarted&);
    void onLeft(const LevelLeft&);

    bool isStarted_ = false; // the first move is made
};

}
