// Counts tries and wins for the voyage. A level that is left before its first move is no try. With the ticket the amulet has a
// golden ring and fills faster.
#pragma once

#include "level/Events.h"
#include "live/events/battlepass/RuxaBattlePassEvent.h"
#include "live/events/framework/BaseSinglePlayerInGameController.h"

namespace game {

class BattlePassInGameController : public BaseSinglePlayerInGameController<RuxaBattlePassEvent> {
public:
    Ref<SceneNode> accumulatableBoostController; // the ring

    static void describe(Describe<BattlePassInGameController>&);

protected:
    void onActivateEvent() override;

private:
    Steplet helpAmulet();
};

}
