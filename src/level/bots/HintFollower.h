// Makes the moves that an idle player is shown, and thinks of nothing itself.
#pragma once

#include "level/bots/BotPlayerGridInputController.h"

namespace game {

class HintFollower : public BotPlayerGridInputController {
public:
    std::optional<ShuffleDescription> computeShuffle() override;
    static void describe(Describe<HintFollower>&);
};

}
