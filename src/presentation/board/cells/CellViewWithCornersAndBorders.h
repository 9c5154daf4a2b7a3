// Draws neighbouring cells of its kind as one area.
#pragma once

#include "presentation/board/AreaBorders.h"
#include "presentation/board/CellView.h"

namespace game {

class CellViewWithCornersAndBorders : public CellView, public AreaBorders {
public:
    void setModel(Ref<Cell> cell) override;
    static void describe(Describe<CellViewWithCornersAndBorders>&);

private:
    void notMainCellChanged(); // one beside it
    void setUpView();

    LifeRef<Cell> cell_;
};

}
