// The first look at the chart: from its far end, where the best gifts are, back to the harbour. Then its words come.
#pragma once

#include "live/events/framework/ClickableSceneNodeTutorial.h"

namespace game {

class BattlePassEventTutorial1 : public ClickableSceneNodeTutorial {
public:
    float beforeScroll = 0.6f, time = 2, afterScroll = 0.2f; // seconds

    static void describe(Describe<BattlePassEventTutorial1>&);

protected:
    void startTutorial() override;

private:
    Steplet lookAround();
};

}
