/*
 * Carries a pooled cell through one life: a model resets it, hits count it down, and the last one
 * takes it off its position and reports it ready for release.
 */
#include "level/board/Cell.h"

#include "level/board/InGameGrid.h"

namespace game {

DESCRIBE(Cell) { d.base<PoolableScriptlet>(); }

void Cell::setCellModel(std::shared_ptr<const CellModel> model) {
    cellModel = std::move(model);
    lockBit = cellModel->lockBit;
    lifeCount = cellModel->lifeCount;
    cellPosition = nullptr;
    view = nullptr;
    for (auto* event : {&destroyEventHandler, &damageEventHandler, &onAlternativeDeathEventHandler,
                        &onNormalDeathEventHandler, &specialAction1EventHandler})
        event->clear();
    node()->setLocalScale({1, 1, 1});
}

void Cell::damage(DamageType type) {
    if (type == DamageType::BlockOnly) return;
    InGameGrid::notifyGridOfChange();
    // A count that starts at 0 drops to -1 and below, so this test never destroys such a cell.
    if (--lifeCount == 0)
        destroySelf();
    else
        damageEventHandler.raise(this);
}

void Cell::destroySelf() {
    destroyEventHandler.raise(this);
    if (cellPosition) cellPosition->removeCell(*this);
    onReadyToRelease();
}

}
