// One with levels of its own that other features ask for by its class.
#pragma once

#include "live/events/framework/SinglePlayerEventWithLevelsPack.h"

namespace game {

class SinglePlayerEventBoatFix : public SinglePlayerEventWithLevelsPack {
public:
    void init() override;
    static void describe(Describe<SinglePlayerEventBoatFix>&);
};

}
