// A hermit crab. A hit that it survives costs its house, and a step.
#pragma once

#include "level/blocks/obstacles/IterationMovableBlock.h"

namespace game {

class CrabBlock : public IterationMovableBlock {
public:
    static void describe(Describe<CrabBlock>&);

protected:
    void onDamage(bool makeCarpet) override;
};

}
