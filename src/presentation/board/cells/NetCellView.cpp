/*
 * On each catch, nudges the block at the net's position downwards and plays the net's own reaction
 * with a sound.
 */
#include "presentation/board/cells/NetCellView.h"

#include "level/board/CellPosition.h"
#include "level/cells/BlockCatchCell.h"
#include "presentation/board/BlockView.h"
#include "presentation/looks/LevelSounds.h"

namespace game {

DESCRIBE(NetCellView) { d.base<CellView>(); }

void NetCellView::setModel(Ref<Cell> cell) {
    CellView::setModel(cell);
    cell.as<BlockCatchCell>()->caught.add({this, [this, cell] {
                                               // Read at the moment of the catch, not in setModel.
                                               // If the position is empty or its block has no
                                               // BlockView, only the net reacts.
                                               auto& block = cell->cellPosition->block();
                                               if (auto view = block ? block->view.as<BlockView>() : nullptr)
                                                   view->bump({0, -1});
                                               play("damage");
                                               LevelSounds::play("held");
                                           }});
}

}
