// A cage. The first hit opens it and reaches who sits in it.
#pragma once

#include "level/board/Block.h"

namespace game {

class PrisonBlock : public Block {
public:
    void setBlockModel(std::shared_ptr<const BlockModel> model) override;
    static void describe(Describe<PrisonBlock>&);
};

}
