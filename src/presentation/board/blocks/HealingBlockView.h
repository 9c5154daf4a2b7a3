#pragma once

#include "presentation/board/BlockView.h"

namespace game {

// Shows also the lives that its block gets back.
class HealingBlockView : public BlockView {
public:
    void setModel(Ref<Block> block) override;
    static void describe(Describe<HealingBlockView>&);
};

}
