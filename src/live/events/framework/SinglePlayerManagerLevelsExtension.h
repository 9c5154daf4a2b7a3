#pragma once

#include "live/events/framework/SinglePlayerManagerExtension.h"

namespace game {

// Begins events that come back again and again from some level on, each after a rest of its own.
class SinglePlayerManagerLevelsExtension : public SinglePlayerManagerExtension {
public:
    void tryActivateEvents() override;
    static void describe(Describe<SinglePlayerManagerLevelsExtension>&);
};

}
