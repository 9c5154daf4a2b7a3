#pragma once

#include "level/board/Block.h"

namespace game {

// A cage. The first hit opens it and reaches who sits in it.
class PrisonBlock : public Block {
public:
    void setBlockModel(std::shared_ptr<const BlockModel> model) override;
    static void describe(Describe<PrisonBlock>&);
};

}
