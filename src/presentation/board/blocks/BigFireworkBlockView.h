// Two cells wide and high, with a lamp for each piece of the firework: dark glass of its colour, in which a light comes on.
#pragma once

#include "presentation/board/BlockView.h"

namespace game {

class BigFireworkBlockView : public BlockView {
public:
    Ref<SceneNode> lamps; // stand below this one, as many as a firework may have
    float animDisappearTime = 0.5f;

    void setModel(Ref<Block> block) override;
    static void describe(Describe<BigFireworkBlockView>&);

private:
    void updateView(const Ref<Block>& block);
    void burn(const Ref<Block>& block); // all are lit
    void lift(int order);               // among the blocks
};

}
