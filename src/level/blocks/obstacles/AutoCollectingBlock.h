// A find: whatever its model says, one hit collects it.
#pragma once

#include "level/board/Block.h"

namespace game {

class AutoCollectingBlock : public Block {
public:
    void setBlockModel(std::shared_ptr<const BlockModel> model) override;
    static void describe(Describe<AutoCollectingBlock>&);
};

}
