// Swings with what it has caught.
#pragma once

#include "presentation/board/CellView.h"

namespace game {

class NetCellView : public CellView {
public:
    void setModel(Ref<Cell> cell) override;
    static void describe(Describe<NetCellView>&);
};

}
