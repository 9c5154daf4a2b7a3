#pragma once

#include "presentation/board/CellView.h"

namespace game {

// As large as its bear: the sprite is one cell wide and two high, and lies crosswise for a wide one.
class BearCellView : public CellView {
public:
    void setModel(Ref<Cell> cell) override;
    static void describe(Describe<BearCellView>&);

protected:
    void onDestroy(const Ref<Cell>& cell) override;

private:
    Ref<SpriteRenderer> shimmer_; // through the ice above it
};

}
