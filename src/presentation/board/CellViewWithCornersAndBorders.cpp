#include "presentation/board/CellViewWithCornersAndBorders.h"

#include "level/session/grid/InGameGrid.h"

namespace game {

DESCRIBE(CellViewWithCornersAndBorders) {
    d.base<CellView>();
    d.field("Borders", &CellViewWithCornersAndBorders::Borders);
    d.field("InnerCorners", &CellViewWithCornersAndBorders::InnerCorners);
    d.field("OuterCorners", &CellViewWithCornersAndBorders::OuterCorners);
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
                InGameGrid::Live()->GlobalGetCellPositionForced(IntVector2(*cell->cellPosition) + way))
            near->CellChanged.add({this, &CellViewWithCornersAndBorders::NotMainCellChanged});
    NotMainCellChanged();
}

// In the next frame, when all that change together have done so.
void CellViewWithCornersAndBorders::NotMainCellChanged() {
    Tween::call(node(), 0, {this, &CellViewWithCornersAndBorders::SetUpView});
}

void CellViewWithCornersAndBorders::SetUpView() {
    if (!cell_) return;
    bool same[8];
    for (int i = 0; i < 8; ++i) {
        auto near =
            InGameGrid::Live()->GlobalGetCellPositionForced(IntVector2(*cell_->cellPosition) + around[i]);
        same[i] = near && near->ContainsCell(cell_->cellModel->View);
    }
    for (int i = 0; i < 4; ++i) {
        bool before = same[(i * 2 + 7) % 8], corner = same[i * 2], after = same[i * 2 + 1];
        Borders.at(size_t(i))->setActive(!after);
        OuterCorners.at(size_t(i))->setActive(!before && !after);
        InnerCorners.at(size_t(i))->setActive(before && after && !corner);
    }
}

}
