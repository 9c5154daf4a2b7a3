// Says in a level how high the player's balloon is, and at which place.
#pragma once

#include "engine/ui/Label.h"
#include "live/events/framework/EventLevelSign.h"

namespace game {

class SkyRaceLevelSign : public EventLevelSign {
public:
    Ref<SceneNode> look; // all of it
    Ref<Label> lvlCounter, place;

    void inject(Ref<BaseSinglePlayerEvent> event) override;
    static void describe(Describe<SkyRaceLevelSign>&);
};

}
