/*
 * The constructor picks the required goals that it can judge, and isSectorDone asks of those not
 * yet reached whether the current sector still has something for them. Goals about cells look at
 * the cells left. The others look at what can produce their targets, at blocks on the board and,
 * for things to be carried, at the distance to the next sector. The grid and the generation are
 * held by reference and must outlive this object.
 */
#include "level/session/SectorProgressGridStrategy.h"

#include "core/log/DebugConsole.h"

namespace game {

namespace {

bool isCatchTarget(const std::string& view) { return view.starts_with("bv_thing"); }

// Twice its place, so that it is whole.
IntVector2 middle(const GridSector& sector) {
    // A sector that starts at column 2 and is 5 wide gives 9, twice its middle of 4.5.
    return {2 * sector.minCol() + sector.width(), 2 * sector.minRow() + sector.height()};
}

}

SectorProgressGridStrategy::SectorProgressGridStrategy(const AbstractInGameCycleController& session,
                                                       const BlockGeneratorCellStrategy& generation,
                                                       std::vector<std::string> producableTargets)
    : grid_(*session.grid()), generation_(generation), producableTargets_(std::move(producableTargets)) {
    if (!grid_.hasNextSector()) return;
    for (auto& goal : session.currentWinConditions()) {
        if (!goal->winConditionModel->required) continue;
        // Goals about cells and tunnels need no block model. The others are tested by their first
        // view, so targetViews must not be empty for them; one that the block bank doesn't know is
        // logged and holds no sector.
        if (goal->isCell() || dynamic_cast<const TunnelWinConditionModel*>(goal->winConditionModel.get()) ||
            grid_.blockBank().getModelByView(goal->targetViews()[0]))
            goals_.push_back(goal);
        else
            DebugConsole::log("Unknown winCondition " + goal->winConditionModel->type, LogType::Error);
    }
}

bool SectorProgressGridStrategy::isSectorDone() const {
    return std::ranges::none_of(goals_,
                                [&](auto& goal) { return !goal->checkOnWin() && needsSector(*goal); });
}

const GridSector& SectorProgressGridStrategy::nextSector() const {
    // Takes the sector's id as its index in the list. Beyond the last sector at() throws, so a
    // next one must exist.
    return grid_.sectors().at(size_t(grid_.currentSector().sectorID() + 1));
}

bool SectorProgressGridStrategy::needsSector(const WinCondition& goal) const {
    auto& sector = grid_.currentSector();
    if (goal.isCell())
        return std::ranges::any_of(sector.allCellPositionList(),
                                   [&](auto& position) { return goal.isLeftAt(*position); });
    for (auto& view : goal.targetViews()) {
        auto target = grid_.blockBank().getModelByView(view);
        if (!target) return true; // somebody has to walk home here
        // The first such view settles the whole goal: later views and blocks already on the board
        // aren't looked at any more.
        if (std::ranges::count(producableTargets_, view)) return !nextSector().canProduceBlock(*target);
        // Things to catch hold the sector until all of them are near the next one. When none are
        // here, all_of is true and the next view is looked at.
        if (isCatchTarget(view)
                ? !std::ranges::all_of(sector.findCellPositionsForced(*target),
                                       [&](auto& position) { return isNearNextSector(*position); })
                : sector.canProduceBlock(*target))
            return true;
    }
    return isBlockLeft(goal);
}

bool SectorProgressGridStrategy::isBlockLeft(const WinCondition& goal) const {
    auto counts = [&](const LifeRef<Block>& block) {
        auto& model = *block->blockModel;
        // Things to catch are left out because needsSector has already judged them by their
        // distance.
        return !isCatchTarget(model.view) && goal.isMatchedTarget(model.view) &&
               !generation_.canBlockBeGenerated(model);
    };
    for (auto& position : grid_.currentSector().allCellPositionList())
        for (auto& block : position->blockStack())
            if (counts(block) || std::ranges::any_of(block->innerBlocks(), counts)) return true;
    return false;
}

bool SectorProgressGridStrategy::isNearNextSector(const CellPosition& position) const {
    auto& sector = grid_.currentSector();
    // Both middles are doubled, which changes neither the signs nor the comparison of the two
    // axes.
    IntVector2 way = middle(nextSector()) - middle(sector), place = sector.toLocal(position);
    auto isNear = [reach = grid_.level().sectorTransitionThreshold](int at, int size, int towards) {
        // With a size of 8 and a reach of 2, places 6 and 7 are near when the way leads up, 0 and
        // 1 when it leads down.
        return towards > 0 ? at + reach >= size : at - reach < 0;
    };
    // The axis with the longer way decides alone: for a way of (12, 4) just the column has to be
    // near. When both are equally long and not zero, both have to be.
    int columns = std::abs(way.x), rows = std::abs(way.y);
    return (columns < rows || !columns || isNear(place.x, sector.width(), way.x)) &&
           (rows < columns || !rows || isNear(place.y, sector.height(), way.y));
}

}
