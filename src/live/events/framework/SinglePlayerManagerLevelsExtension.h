// Begins events that come back again and again from some level on, each after a rest of its own.
#pragma once

#include "live/events/framework/SinglePlayerManagerExtension.h"

namespace game {

class SinglePlayerManagerLevelsExtension : public SinglePlayerManagerExtension {
public:
    void tryActivateEvents() override;
    static void describe(Describe<SinglePlayerManagerLevelsExtension>&);
};

}
