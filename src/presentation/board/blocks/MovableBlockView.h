// Walks to the place where its block is already.
#pragma once

#include "presentation/board/BlockView.h"

namespace game {

class MovableBlockView : public BlockView {
public:
    double movingDuration = 0.4; // seconds

    void setModel(Ref<Block> block) override;
    static void describe(Describe<MovableBlockView>&);

protected:
    void onBlockMoving(const Ref<CellPosition>& from, const Ref<CellPosition>& to);
};

}
