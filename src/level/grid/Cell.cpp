/*
 * Takes one life per hit from a ground layer and removes it at zero, leaving the position's list
 * before handlers hear of it.
 */
#include "level/grid/Cell.h"

#include "level/grid/CellPosition.h"
#include "level/grid/InGameGrid.h"

namespace game {

DESCRIBE(Cell) { d.base<Scriptlet>(); }

void Cell::Damage() {
    InGameGrid::NotifyGridOfChange();
    // Starting at 0, the count goes to -1 and on down, so it doesn't meet 0 here.
    if (--lifeCount != 0) return DamageEventHandler.raise(this);
    std::erase(cellPosition->cells, Ref<Cell>(this));
    DestroyEventHandler.raise(this);
    if (auto grid = InGameGrid::Live()) grid->CellDestroyed.raise(this);
    destroy(node());
}

}
