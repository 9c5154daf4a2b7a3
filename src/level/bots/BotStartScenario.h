// Hands the board of a level to the bot beside it, as soon as it is there.
#pragma once

#include "level/bots/BotPlayerGridInputController.h"
#include "level/session/BaseInGameStateObserverElement.h"

namespace game {

class BotStartScenario : public BaseInGameStateObserverElement {
public:
    static void describe(Describe<BotStartScenario>&);

protected:
    void loaded() override;
};

}
