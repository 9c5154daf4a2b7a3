// A large thing whose quarters wear out by themselves: each has a picture for the hits that it still passes on.
#pragma once

#include "level/blocks/special/CompositeBlock.h"
#include "presentation/board/BlockView.h"

namespace game {

class CompositionBlockView : public BlockView {
public:
    std::vector<Ref<SpriteRenderer>> quarters; // upper left, upper right, lower left, lower right
    std::vector<Ref<Sprite>> stages;           // by the hits left, the first for the last one

    void setModel(Ref<Block> block) override;
    static void describe(Describe<CompositionBlockView>&);

private:
    void showQuarters();
    void onPartDamage(const Ref<Block>& part, int left);

    LifeRef<CompositeBlock> thing_;
};

}
