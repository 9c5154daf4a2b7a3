// Counts in a level what bursts of the event's targets. It is the player's once the level is won.
#pragma once

#include "level/Events.h"
#include "live/events/collect/CollectSinglePlayerEvent.h"
#include "live/events/framework/BaseSinglePlayerInGameController.h"
#include "live/events/framework/BurstWatcher.h"

namespace game {

class CollectEventInGameController : public BaseSinglePlayerInGameController<CollectSinglePlayerEvent> {
public:
    Event<Ref<Block>> collected; // one more, which still stands at its place

    static void describe(Describe<CollectEventInGameController>&);

protected:
    void onActivateEvent() override;
    virtual void winLevel(const LevelWon& event);
    virtual void loseLevel(const LevelLost&) { eventController()->isLastIngameWon = false; }

private:
    void onBurst(const Ref<Block>& block);
    void onWon(const LevelWon& event) { winLevel(event); }
    void onLost(const LevelLost& event) { loseLevel(event); }
};

}
