#pragma once

#include "live/events/framework/SinglePlayerEventWithLevelsPack.h"

namespace game {

// One with levels of its own that other features ask for by its class.
class SinglePlayerEventBoatFix : public SinglePlayerEventWithLevelsPack {
public:
    void init() override;
    static void describe(Describe<SinglePlayerEventBoatFix>&);
};

}
