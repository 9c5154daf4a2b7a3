/*
 * Lowers the alpha of its picture to alphaOnBear where a BearCell covers its position; elsewhere
 * the alpha stays as it was.
 */
#include "presentation/board/cells/IceCellView.h"

#include "level/board/InGameGrid.h"
#include "level/cells/BearCell.h"

namespace game {

DESCRIBE(IceCellView) {
    d.base<CellView>();
    d.field("alphaOnBear", &IceCellView::alphaOnBear);
}

void IceCellView::setModel(Ref<Cell> cell) {
    CellView::setModel(cell);
    auto clear = [this, place = cell->cellPosition] {
        bool isOnBear =
            std::ranges::any_of(InGameGrid::live()->nonGridCells, [&](const Ref<NonGridCell>& other) {
                auto bear = other.as<BearCell>();
                return bear && bear->coverCellPos(*place);
            });
        if (isOnBear) picture()->colour.a = alphaOnBear;
    };
    // Waits for the complete board, so that it doesn't matter whether the ice or the bear is set
    // up first.
    InGameGrid::live()->buildComplete.add({this, clear});
}

}
