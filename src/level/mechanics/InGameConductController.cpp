/*
 * Spreads cables from charged ones to open orthogonal neighbours, and destroys the
 * ConductTargetBlocks next to a cable that is damaged. watch() registers each cable, both those
 * found at build and those created later, so a cable laid by leadOn() can spread in its turn once
 * it is damaged. Without a cable at build nothing is hooked up.
 */
#include "level/mechanics/InGameConductController.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/blocks/obstacles/ConductTargetBlock.h"
#include "level/board/AbstractInGameCycleController.h"
#include "level/board/CellFactoryController.h"

namespace game {

DESCRIBE(InGameConductController) { d.base<GridBuilderExtension>().tag("place", "6"); }

namespace {

bool isCable(const CellModel& model) { return dynamic_cast<const ConductCellModel*>(&model); }

bool isOpenToCable(const CellPosition& position) {
    auto isClosed = [](auto& model) { return model->isClosedTo(Spread::cable); };
    // The check for a cell is needed because none_of is true for an empty list, which would make a
    // hole count as open.
    return position.hasCell() &&
           std::ranges::none_of(position.cells(), [&](auto& cell) { return isClosed(cell->cellModel); }) &&
           (!position.block() || !isClosed(position.block()->blockModel));
}

}

void InGameConductController::build(const InGameModel&) {
    for (auto& position : grid()->globalCellPositionList())
        for (auto& cell : position->cells()) watch(cell);
    if (cables_.empty()) return;
    S::di<CellFactoryController>()->onCellCreateEvent.add({this, &InGameConductController::watch});
    // Goes through a copy: leadOn() creates cells, and watch() adds new cables to cables_, which
    // would invalidate the loop.
    grid()->buildComplete.add({this, [this] {
                                   for (auto& cable : std::vector(cables_)) leadOn(*cable->cellPosition);
                               }});
    S::di<AbstractInGameCycleController>()->startStep.add({this, [this] {
                                                               for (auto& cable : cables_)
                                                                   cable->isNew = false;
                                                           }});
}

void InGameConductController::watch(const Ref<Cell>& cell) {
    if (!cell.as<ConductCell>()) return;
    cables_.push_back(cell.as<ConductCell>());
    cell->damageEventHandler.add({this, &InGameConductController::onDamage});
}

// Does nothing unless some cable at this position is charged, so callers needn't check first.
void InGameConductController::leadOn(const CellPosition& from) {
    bool isCharged = std::ranges::any_of(from.cells(), [](auto& cell) {
        auto cable = cell.template as<ConductCell>();
        return cable && cable->isCharged();
    });
    if (!isCharged) return;
    for (auto& next : grid()->currentSector().getOrthogonalNeighbourCellPositionsForced(from)) {
        if (!isOpenToCable(*next)) continue;
        auto model =
            std::static_pointer_cast<CellModel>(grid()->cellBank().getModelByPredicate(isCable)->clone());
        // Set on a clone, as changing the bank's own model would affect whatever else uses it. The
        // new cable starts one above the charged count.
        model->lifeCount = ConductCell::charged + 1;
        auto cable = S::di<CellFactoryController>()->createCell(model, *next);
        next->addCell(cable, 1); // below what lies on top
        cable.as<ConductCell>()->isNew = true;
    }
}

void InGameConductController::onDamage(const Ref<Cell>& cable) {
    leadOn(*cable->cellPosition);
    for (auto& near : grid()->currentSector().getOrthogonalNeighbourCellPositionsForced(*cable->cellPosition))
        if (auto lamp = near->block() ? near->block().as<ConductTargetBlock>() : nullptr) lamp->destroySelf();
}

}
