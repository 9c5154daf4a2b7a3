// Has a block thrown onto the board each time that something has been charged, once the board is at rest.
#pragma once

#include "level/boosts/SetConcreteBlockGeneratorBoost.h"

namespace game {

class AccumulatableBoostController : public Scriptlet {
public:
    Ref<SetConcreteBlockGeneratorBoost> throwingBoost;

    void spawnAmulet(Vec3 from) { startSteplet(throwBlock(from)); }

    static void describe(Describe<AccumulatableBoostController>&);

private:
    Steplet throwBlock(Vec3 from);
};

}
