/*
 * Fits one sprite to bears of different sizes and lays a faint copy over it. setModel does the
 * sizing and may run again for another bear; onDestroy hides the copy.
 */
#include "presentation/board/BearCellView.h"

#include "level/board/InGameGrid.h"
#include "level/cells/BearCell.h"

namespace game {

DESCRIBE(BearCellView) { d.base<CellView>(); }

void BearCellView::setModel(Ref<Cell> cell) {
    CellView::setModel(cell);
    auto bear = cell.as<BearCell>();
    auto grid = InGameGrid::live();
    float wide = float(bear->width()), high = float(bear->height()), size = std::min(wide, high);
    auto picture = this->picture()->node();
    // Moves from the middle of the top left cell to the bear's: 2 wide and 4 high gives half a
    // cell right and one and a half down.
    picture->setLocalPosition({(wide - 1) / 2 * grid->cellWidth, (1 - high) / 2 * grid->cellHeight, 0});
    picture->setLocalScale({size, size, 1});
    picture->setLocalEuler({0, 0, wide > high ? 90.f : 0.f});

    if (!shimmer_) shimmer_ = SceneNode::create("Shimmer", picture)->add<SpriteRenderer>();
    shimmer_->sprite = this->picture()->sprite;
    shimmer_->colour.a = 0.4f;
    shimmer_->sortingLayer = this->picture()->sortingLayer;
    shimmer_->sortingOrder = look().order + 2;
    shimmer_->setEnabled(true);
}

void BearCellView::onDestroy(const Ref<Cell>& cell) {
    // Switched off, not removed: setModel reuses it.
    shimmer_->setEnabled(false);
    CellView::onDestroy(cell);
}

}
