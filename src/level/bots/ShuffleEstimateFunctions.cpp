/*
 * Scores a possible swap, each class by one trait: a factor times a count or, for a bonus, the
 * factor alone. The two that serve the goals gather the ids of the wanted models once, in the
 * constructor, and estimate() then only looks up what lies on or above the damaged positions.
 * Their factor isn't fixed, since weight() reads the session's resources at each call.
 */
#include "level/bots/ShuffleEstimateFunctions.h"

#include "level/board/InGameGrid.h"
#include "level/goals/InGameResource.h"
#include "level/goals/WinCondition.h"

namespace game {

namespace {

// Being a set, it holds a model once even when two goals match it.
template<class IsMeant>
std::set<int> goalBlocks(const AbstractInGameCycleController& session, IsMeant isMeant) {
    std::set<int> ids;
    for (auto& goal : session.currentWinConditions())
        for (auto& model : session.grid()->level().blockBank)
            if (!goal->isCell() && goal->isMatchedTarget(model->view) && isMeant(*model))
                ids.insert(model->id);
    return ids;
}

int countLayers(const CellPosition& position, const std::set<int>& models) {
    int count = 0;
    // contains() adds 1 or 0, so a stack with a wanted model in two layers counts 2.
    for (auto& block : position.blockStack()) count += models.contains(block->blockModel->id);
    return count;
}

}

float MaxDamageShuffleEstimateFunction::estimate(const ShuffleDescription&,
                                                 const CellPositions& damagedCellPositions) const {
    return k * float(damagedCellPositions.size());
}

// Only the first resource counts. With k = 2, a progress of 1 gives 2 * (3 * 0 + 1) = 2, 0.5 gives
// 2 * (3 * 0.0625 + 1) = 2.375, and 0 gives 8, so the rise is steep only near the end.
float GoalShuffleEstimateFunction::weight() const {
    constexpr float power = 4, height = 3, start = 1;
    auto& resources = session_.currentInGameResources();
    return resources.empty() ? k
                             : k * (height * std::pow(1 - resources[0]->resourceProgress(), power) + start);
}

DropBlockShuffleEstimateFunction::DropBlockShuffleEstimateFunction(
    const AbstractInGameCycleController& session)
    : GoalShuffleEstimateFunction(session),
      targets_(goalBlocks(session, [](auto& model) { return model.lifeCount < 0 && model.dynamic; })) {}

int DropBlockShuffleEstimateFunction::countTargets(const CellPosition& position) const {
    return countLayers(position, targets_);
}

float DropBlockShuffleEstimateFunction::estimate(const ShuffleDescription& shuffle,
                                                 const CellPositions& damagedCellPositions) const {
    if (targets_.empty()) return 0;
    auto& sector = session_.grid()->currentSector();
    // Only the lowest hit of a column matters: with hits in rows 2 and 4 the count starts at row
    // 3, and each wanted layer from there up counts once, however many rows it would fall.
    std::map<int, int> lowestHits; // by column
    for (auto& position : damagedCellPositions) {
        auto [lowest, isFirst] =
            lowestHits.try_emplace(position->currentSectorLocalCol, position->currentSectorLocalRow);
        lowest->second = std::min(lowest->second, position->currentSectorLocalRow);
    }
    int coming = 0;
    for (auto [column, hit] : lowestHits)
        for (int row = hit + 1; row < sector.height(); ++row)
            if (auto above = sector.getCellPosition(column, row)) coming += countTargets(*above);
    // The swap itself moves blocks too. Once sorted by row, a wanted block in the upper place
    // comes down and adds 1, one in the lower place goes up and takes 1 off. A swap within a row
    // changes nothing.
    auto lower = shuffle.sourceCellPosition, upper = shuffle.targetCellPosition;
    if (lower->currentSectorLocalRow > upper->currentSectorLocalRow) std::swap(lower, upper);
    if (lower->currentSectorLocalRow != upper->currentSectorLocalRow)
        coming += countTargets(*upper) - countTargets(*lower);
    return weight() * float(coming);
}

DamageTargetElementShuffleEstimateFunction::DamageTargetElementShuffleEstimateFunction(
    const AbstractInGameCycleController& session)
    : GoalShuffleEstimateFunction(session),
      blocks_(goalBlocks(session, [](auto& model) { return model.lifeCount > 0; })) {
    for (auto& goal : session.currentWinConditions())
        for (auto& model : session.grid()->level().cellBank)
            if (goal->isCell() && goal->isMatchedTarget(model->view)) cells_.insert(model->id);
}

float DamageTargetElementShuffleEstimateFunction::estimate(const ShuffleDescription&,
                                                           const CellPositions& damagedCellPositions) const {
    int hits = 0;
    for (auto& position : damagedCellPositions) {
        for (auto& cell : position->cells()) hits += cells_.contains(cell->cellModel->id);
        hits += countLayers(*position, blocks_);
    }
    return weight() * float(hits);
}

float DamageConcreteElementShuffleEstimateFunction::estimate(
    const ShuffleDescription&, const CellPositions& damagedCellPositions) const {
    int sum = 0;
    // The whole stack counts, not just its top: a badness of 3 over one of 1 adds 4.
    for (auto& position : damagedCellPositions)
        for (auto& block : position->blockStack()) sum += block->blockModel->badness;
    return k * float(sum);
}

float CreateBonusShuffleEstimateFunction::estimate(const ShuffleDescription& shuffle,
                                                   const CellPositions&) const {
    // A chain of 3 gives 0, and chains of 4 or 5 give the same k.
    return shuffle.shuffleChain.size() >= 4 ? k : 0;
}

}
