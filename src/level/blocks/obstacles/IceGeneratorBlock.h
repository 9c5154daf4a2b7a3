// A machine on four positions that freezes the blocks around it. InGameIceBlockGeneratorController says when.
#pragma once

#include "level/blocks/special/CompositeBlock.h"

namespace game {

class IceGeneratorBlock : public CompositeBlock {
public:
    Event<> freezes;

    void setBlockModel(std::shared_ptr<const BlockModel> model) override;
    static void describe(Describe<IceGeneratorBlock>&);
};

}
