// Base of acts that begin on the island, wherever the player is.
#pragma once

#include "tools/acts/JourneyAct.h"

namespace game {

class IslandJourneyAct : public JourneyAct {
public:
    static void describe(Describe<IslandJourneyAct>&);

protected:
    using JourneyAct::JourneyAct;

    Steplet go() final;
    virtual Steplet goOn() = 0; // the island is there
};

}
