#include "level/goals/WinConditionGetSomeCell.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/session/build/CellFactoryController.h"

namespace game {

void WinConditionGetSomeCell::start() {
    S::DI<CellFactoryController>()->onCellCreateEvent.add({this, [this](const Ref<Cell>& cell) {
                                                               if (IsMatchedTarget(cell->cellModel->View))
                                                                   OnCellCreated(cell);
                                                           }});
}

bool WinConditionGetSomeCell::IsMatchedTarget(const CellPosition& position) const {
    bool isInGround = std::ranges::any_of(position.cells(),
                                          [&](auto& cell) { return IsMatchedTarget(cell->cellModel->View); });
    return isInGround || std::ranges::any_of(grid_->nonGridCells, [&](auto& cell) {
               return IsMatchedTarget(cell->cellModel->View) &&
                      std::ranges::count(cell->ObservingCellPositions(), Ref(&position)) > 0;
           });
}

void WinConditionGetSomeCell::OnCellCreated(const Ref<Cell>& cell) {
    cell->DestroyEventHandler.add({this, [this](const Ref<Cell>& gone) { countWhenGone(gone->view); }});
    if (!grid_->isBuildComplete())
        cell->SetAlternativeDeth();
    else if (cell->cellModel->View == "ivyCellView" && !checkOnWin()) // it spreads, and all of it must go
        IncreaseTargetAmount(1);
}

}
