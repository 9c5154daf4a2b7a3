// Gives a bot more moves whenever it has none left, so that only time or fuses end a level before it is won.
#pragma once

#include "level/session/BaseInGameStateObserverElement.h"

namespace game {

class BotLoseScenario : public BaseInGameStateObserverElement {
public:
    int stepAdd = 5;

    static void describe(Describe<BotLoseScenario>&);

protected:
    void onPreLose() override;
};

}
