// An anchor in a level that says how many miles this try is worth; a tap tells why. The first time it tells by itself.
#pragma once

#include "live/events/battlepass/BattlePassEvent.h"
#include "live/events/framework/EventLevelSign.h"

namespace game {

class BattlePassInGameScore : public EventLevelSign {
public:
    Ref<Label> multiplier, why;
    Ref<SceneNode> look; // all that is seen
    Ref<SceneNode> blob;

    void inject(Ref<BaseSinglePlayerEvent> event) override;
    void showHideBlob();

    void onEnable() override;
    void onFrame() override;
    static void describe(Describe<BattlePassInGameScore>&);

private:
    Steplet inGameAwaiting();

    Ref<BattlePassEvent> e_;
};

}
