// As large as its bear: the sprite is one cell wide and two high, and lies crosswise for a wide one. Once it is free it
// turns upright and flies to its goal.
#pragma once

#include "engine/base/Curve.h"
#include "presentation/board/CellView.h"

namespace game {

class BearCellView : public CellView {
public:
    float alternateDeathRotationDuration = 0.45f;
    Curve alternateDeathRotationCurve{{0, 0}, {1, 1}};
    // A large one shrinks before it leaves the board.
    float flyingScaleTo = 1, flyingScaleDuration = 0.25f;
    Curve flyingScaleCurve{{0, 0}, {1, 1}};

    void setModel(Ref<Cell> cell) override;
    void fly() override;
    static void describe(Describe<BearCellView>&);

protected:
    void onDestroy(const Ref<Cell>& cell) override;
};

}
