/*
 * Shows or hides the edge pieces of a cell according to which of its eight neighbours hold the
 * same kind. It listens to all eight places and works everything out anew after a change to any of
 * them.
 */
#include "presentation/board/CellViewWithCornersAndBorders.h"

#include "level/board/InGameGrid.h"

namespace game {

DESCRIBE(CellViewWithCornersAndBorders) {
    d.base<CellView>();
    d.field("Borders", &CellViewWithCornersAndBorders::borders);
    d.field("InnerCorners", &CellViewWithCornersAndBorders::innerCorners);
    d.field("OuterCorners", &CellViewWithCornersAndBorders::outerCorners);
}

namespace {

// Clockwise, from the top left.
constexpr IntVector2 around[] = {{-1, 1}, {0, 1}, {1, 1}, {1, 0}, {1, -1}, {0, -1}, {-1, -1}, {-1, 0}};

}

void CellViewWithCornersAndBorders::setModel(Ref<Cell> cell) {
    CellView::setModel(cell);
    cell_ = cell;
    for (IntVector2 way : around)
        if (auto near =
                InGameGrid::live()->globalGetCellPositionForced(IntVector2(*cell->cellPosition) + way))
            near->cellChanged.add({this, &CellViewWithCornersAndBorders::notMainCellChanged});
    notMainCellChanged();
}

// In the next frame, when all that change together have done so.
void CellViewWithCornersAndBorders::notMainCellChanged() {
    Tween::call(node(), 0, {this, &CellViewWithCornersAndBorders::setUpView});
}

void CellViewWithCornersAndBorders::setUpView() {
    // The call comes later than the change, and the cell may have gone in between.
    if (!cell_) return;
    bool same[8];
    for (int i = 0; i < 8; ++i) {
        auto near =
            InGameGrid::live()->globalGetCellPositionForced(IntVector2(*cell_->cellPosition) + around[i]);
        same[i] = near && near->containsCell(cell_->cellModel->view);
    }
    for (int i = 0; i < 4; ++i) {
        // The odd places of around are the sides, the even ones the corners. For i = 0 these are
        // left, top left and top; for i = 3 they are bottom, bottom left and left.
        bool before = same[(i * 2 + 7) % 8], corner = same[i * 2], after = same[i * 2 + 1];
        borders.at(size_t(i))->setActive(!after);
        // With neither side the area turns outwards here; with both but no diagonal it turns
        // inwards. With just one side the edge runs straight on and needs no corner.
        outerCorners.at(size_t(i))->setActive(!before && !after);
        innerCorners.at(size_t(i))->setActive(before && after && !corner);
    }
}

}
