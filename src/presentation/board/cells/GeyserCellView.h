// A geyser: its first sprite sleeps, the second one bubbles.
#pragma once

#include "presentation/board/CellView.h"

namespace game {

class GeyserCellView : public CellView {
public:
    void setModel(Ref<Cell> cell) override;
    static void describe(Describe<GeyserCellView>&);
};

}
