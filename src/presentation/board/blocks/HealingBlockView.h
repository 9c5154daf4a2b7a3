// Shows also the lives that its block gets back.
#pragma once

#include "presentation/board/BlockView.h"

namespace game {

class HealingBlockView : public BlockView {
public:
    void setModel(Ref<Block> block) override;
    static void describe(Describe<HealingBlockView>&);
};

}
