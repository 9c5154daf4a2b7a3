// A large thing with small ones in it: as many as its block still has. Each has a place and goes in the order of the list,
// the last one first.
#pragma once

#include "presentation/board/BlockView.h"

namespace game {

class PileBlockView : public BlockView {
public:
    std::vector<Ref<SceneNode>> pieces;

    void setModel(Ref<Block> block) override;
    static void describe(Describe<PileBlockView>&);

private:
    void showPieces(const Ref<Block>& block);
};

}
