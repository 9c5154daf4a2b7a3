#pragma once

#include "presentation/board/BlockView.h"

namespace game {

// Two cells wide and high, with a lamp for each piece of the firework: in its colour, and white once it is lit.
class BigFireworkBlockView : public BlockView {
public:
    Ref<SceneNode> lamps; // stand below this one, as many as a firework may have
    float animDisappearTime = 0.5f;

    void setModel(Ref<Block> block) override;
    static void describe(Describe<BigFireworkBlockView>&);

private:
    void updateView(const Ref<Block>& block);
};

}
