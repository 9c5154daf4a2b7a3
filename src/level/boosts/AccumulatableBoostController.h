// Throws a bonus onto the board each time that something has been charged, once the board is at rest.
#pragma once

#include "level/board/AbstractInGameCycleController.h"

namespace game {

class AccumulatableBoostController : public Scriptlet {
public:
    std::vector<std::string> blockViews{"blackBombBlock"}; // one of them by lot

    void spawnAmulet(Vec3 from);

    static void describe(Describe<AccumulatableBoostController>&);

private:
    Steplet throwBonus(Vec3 from);
};

}
