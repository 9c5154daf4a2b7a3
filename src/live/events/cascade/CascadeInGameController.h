// Counts for the Captain's list what happens in a level of the main way. What has burst counts once the level is won.
#pragma once

#include "level/Events.h"
#include "live/events/cascade/CascadeSinglePlayerEvent.h"
#include "live/events/framework/BaseSinglePlayerInGameController.h"
#include "live/events/framework/BurstWatcher.h"

namespace game {

class CascadeInGameController : public BaseSinglePlayerInGameController<CascadeSinglePlayerEvent> {
public:
    static void describe(Describe<CascadeInGameController>&);

protected:
    void onActivateEvent() override;

private:
    void onBurst(const Ref<Block>& block);
    void onWon(const LevelWon& event);
    void onLeft(const LevelLeft& event);

    bool isStarted_ = false; // the first move is made
};

}
