// Hands the board of a level to a bot, as soon as it is there.
#pragma once

#include "level/adaptive/bots/BotPlayerGridInputController.h"
#include "level/session/BaseInGameStateObserverElement.h"

namespace game {

class BotStartScenario : public BaseInGameStateObserverElement {
public:
    Ref<BotPlayerGridInputController> shuffleBot; // chooses the swaps

    static void describe(Describe<BotStartScenario>&);

protected:
    void loaded() override;
};

}
