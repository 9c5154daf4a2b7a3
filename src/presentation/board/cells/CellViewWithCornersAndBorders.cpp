/*
 * Draws borders and corners only where a cell's area ends. It listens to the cells around it and
 * works out its edges anew after a change there. As that happens later and from the current state,
 * several changes at once lead to the same result.
 */
#include "presentation/board/cells/CellViewWithCornersAndBorders.h"

namespace game {

DESCRIBE(CellViewWithCornersAndBorders) {
    d.base<CellView>();
    d.field("Borders", &CellViewWithCornersAndBorders::borders);
    d.field("InnerCorners", &CellViewWithCornersAndBorders::innerCorners);
    d.field("OuterCorners", &CellViewWithCornersAndBorders::outerCorners);
}

void CellViewWithCornersAndBorders::setModel(Ref<Cell> cell) {
    CellView::setModel(cell);
    dress(*picture(), look().edges);
    cell_ = cell;
    // At the rim of the board some neighbours are null.
    for (auto& near : neighbours(*cell->cellPosition))
        if (near) near->cellChanged.add({this, &CellViewWithCornersAndBorders::notMainCellChanged});
    notMainCellChanged();
}

// In the next frame, when all that change together have done so.
void CellViewWithCornersAndBorders::notMainCellChanged() {
    Tween::call(node(), 0, {this, &CellViewWithCornersAndBorders::setUpView});
}

void CellViewWithCornersAndBorders::setUpView() {
    // The cell may have gone between the change and this delayed call.
    if (!cell_) return;
    // Cells belong together when they have the same view name; there no border is drawn.
    AreaBorders::show(*cell_->cellPosition,
                      [this](const CellPosition& near) { return near.containsCell(cell_->cellModel->view); });
}

}
