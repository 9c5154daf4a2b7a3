// Panda: it puts one foot before the other, and jumps for joy at home.
#pragma once

#include "presentation/board/blocks/MovableBlockView.h"

namespace game {

class CharacterBlockView : public MovableBlockView {
public:
    void setModel(Ref<Block> block) override;
    static void describe(Describe<CharacterBlockView>&);

private:
    void rejoice();

    int steps_ = 0;
};

}
