/*
 * Carries a cell through its life, from SetCellModel, which readies a pooled object for reuse,
 * through hits to its release.
 */
#include "level/session/grid/Cell.h"

#include "level/session/grid/InGameGrid.h"

namespace game {

DESCRIBE(Cell) { d.base<PoolableScriptlet>(); }

void Cell::SetCellModel(std::shared_ptr<const CellModel> model) {
    cellModel = std::move(model);
    lockBit = cellModel->LockBit;
    lifeCount = cellModel->LifeCount;
    cellPosition = nullptr;
    view = nullptr;
    for (auto* event : {&DestroyEventHandler, &DamageEventHandler, &OnAlternativeDethEventHandler,
                        &OnNormalDethEventHandler, &SpecialAction1EventHandler})
        event->clear();
    node()->setLocalScale({1, 1, 1});
}

void Cell::Damage(DamageType type) {
    if (type == DamageType::BlockOnly) return;
    InGameGrid::NotifyGridOfChange();
    // A count of 2 survives one hit; one that starts at 0 drops below it and isn't destroyed by
    // hits.
    if (--lifeCount == 0)
        DestroySelf();
    else
        DamageEventHandler.raise(this);
}

void Cell::DestroySelf() {
    // Raised first, while listeners can still find the cell at its position.
    DestroyEventHandler.raise(this);
    if (cellPosition) cellPosition->RemoveCell(*this);
    onReadyToRelease();
}

}
