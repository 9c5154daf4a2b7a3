/*
 * Shows two lives while its MilkCell is awake and one while it sleeps, chosen anew each time
 * specialAction1EventHandler fires.
 */
#include "presentation/board/cells/GeyserCellView.h"

#include "level/cells/MilkCell.h"

namespace game {

DESCRIBE(GeyserCellView) { d.base<CellView>(); }

void GeyserCellView::setModel(Ref<Cell> cell) {
    CellView::setModel(cell);
    cell->specialAction1EventHandler.add(
        {this, [this, cell] { showLives(cell.as<MilkCell>()->isAwake() ? 2 : 1); }});
}

}
