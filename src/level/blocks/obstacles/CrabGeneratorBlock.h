// A cave. Every few moves a hermit crab comes out of it onto a block beside it.
#pragma once

#include "level/blocks/obstacles/GeneratorBlock.h"

namespace game {

class CrabGeneratorBlock : public GeneratorBlock {
public:
    static void describe(Describe<CrabGeneratorBlock>&);

protected:
    void applyCounterAction() override;
};

}
