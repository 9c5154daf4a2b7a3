// Clearer over a bear, so that it is seen below.
#pragma once

#include "presentation/board/CellView.h"

namespace game {

class IceCellView : public CellView {
public:
    float alphaOnBear = 0.6f;

    void setModel(Ref<Cell> cell) override;
    static void describe(Describe<IceCellView>&);
};

}
