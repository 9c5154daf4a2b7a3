/*
 * Counts ground layers of certain views as they are destroyed. start() listens to the cell factory
 * and passes matching cells to onCellCreated(), which a subclass can replace; here it ties the
 * cell's death to countWhenGone(), so progress comes when the view has gone.
 */
#include "level/goals/WinConditionGetSomeCell.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/board/CellFactoryController.h"

namespace game {

DESCRIBE(WinConditionGetSomeCell) {
    d.base<WinCondition>().creates<WinCondition>().tag(elementType, "get some cell");
}

void WinConditionGetSomeCell::readModel() {
    auto& model = static_cast<const CellWinConditionModel&>(*winConditionModel);
    std::vector<std::string> views;
    for (int id : model.targetCells)
        if (auto cell = InGameModel::byId(grid_->level().cellBank, id)) views.push_back(cell->view);
    aimAt(model.targetCellCount, std::move(views));
}

void WinConditionGetSomeCell::start() {
    S::di<CellFactoryController>()->onCellCreateEvent.add({this, [this](const Ref<Cell>& cell) {
                                                               if (isMatchedTarget(cell->cellModel->view))
                                                                   onCellCreated(cell);
                                                           }});
}

bool WinConditionGetSomeCell::isMatchedTarget(const CellPosition& position) const {
    bool isInGround = std::ranges::any_of(position.cells(),
                                          [&](auto& cell) { return isMatchedTarget(cell->cellModel->view); });
    // Cells outside the grid's positions can cover several of them, so they are asked which
    // positions they observe.
    return isInGround || std::ranges::any_of(grid_->nonGridCells, [&](auto& cell) {
               return isMatchedTarget(cell->cellModel->view) &&
                      std::ranges::count(cell->observingCellPositions(), Ref(&position)) > 0;
           });
}

void WinConditionGetSomeCell::onCellCreated(const Ref<Cell>& cell) {
    cell->destroyEventHandler.add({this, [this](const Ref<Cell>& gone) { countWhenGone(gone->view); }});
    // Cells of the initial board are part of the amount in the model. One that spreads later
    // raises it: with 4 of 10 done, the goal becomes 4 of 11, and 7 remain instead of 6.
    if (!grid_->isBuildComplete())
        cell->setAlternativeDeath();
    else if (cell->cellModel->spreads && !checkOnWin()) // all of it must go
        increaseTargetAmount(1);
}

}
