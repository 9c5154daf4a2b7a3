/*
 * After each finished move it lets the crabs present rise, and when the move counter says so it
 * puts new ones on generator cells. How many come depends on the level's limit, the open goals and
 * the crabs already there; which ones depends on the colours in the level's block bank. A level
 * without an arising model or intervals hooks up nothing.
 */
#include "level/mechanics/InGameArisingBlocksController.h"

#include "engine/base/Random.h"
#include "level/board/AbstractInGameCycleController.h"
#include "level/board/Pick.h"
#include "level/generation/BlockSetter.h"
#include "level/goals/WinCondition.h"
#include "models/elements/BlockKinds.h"

namespace game {

DESCRIBE(InGameArisingBlocksController) { d.base<GridBuilderExtension>().tag("place", "5"); }

void InGameArisingBlocksController::build(const InGameModel& level) {
    if (!level.arisingModel || level.arisingModel->intervals.empty()) return;
    moves_ = {pick(level.arisingModel->intervals) + 1, 1};
    crabs_.follow(this);
    S::di<AbstractInGameCycleController>()->moveFinished.add({this, &InGameArisingBlocksController::onMove});
}

void InGameArisingBlocksController::onMove() {
    auto crabs = crabs_.here();
    std::ranges::stable_sort(crabs, std::greater(), [](auto& crab) { return crab->cellPosition->globalRow; });
    for (auto& crab : crabs)
        if (crab) crab->rise(); // one that escapes may take others along
    if (moves_.next()) generateBlocks();
}

void InGameArisingBlocksController::generateBlocks() {
    CellPositions places;
    for (auto& position : grid()->currentSector().unlockedCellPositionList()) {
        bool isGenerator = std::ranges::any_of(position->cells(), [](auto& cell) {
            return dynamic_cast<const ArisingBlockGeneratorCellModel*>(cell->cellModel.get());
        });
        auto& block = position->block();
        // The new crab replaces the block here, so only a plain block or one that gives way
        // qualifies, and none that is already collapsing.
        if (isGenerator && block && !block->isCollapsing() &&
            (block->blockModel->isBasicColored() || block->blockModel->givesWay))
            places.push_back(position);
    }
    Random::shared().shuffle(places);
    auto models = availableModels();
    // With a limit of 5, 3 still wanted and 1 crab present, 2 may come. The result can be
    // negative, in which case the loop below doesn't run.
    int most = std::min(grid()->level().arisingModel->maxOnGrid, wanted()) - int(crabs_.here().size());
    for (int i = 0; i < std::min(most, int(places.size())) && !models.empty(); ++i) {
        auto crab = S::di<BlockFactoryController>()->createBlock(pick(models));
        BlockSetter{.removeOldBlocks = true, .setOnTop = true}.setBlocks({crab}, *places[size_t(i)]);
        crab->onGenerated();
    }
}

int InGameArisingBlocksController::wanted() const {
    int left = 0;
    // Kept apart from the sum, because a goal with nothing remaining must give 0 and so stop new
    // crabs, while no such goal at all means no limit from this side.
    bool isGoal = false;
    for (auto& goal : S::di<AbstractInGameCycleController>()->currentWinConditions())
        for (auto& model : availableModels())
            if (!goal->isCell() && goal->isMatchedTarget(model->view)) {
                isGoal = true;
                left += goal->remaining();
                // Counts a goal once, even if several models match it.
                break;
            }
    return isGoal ? left : std::numeric_limits<int>::max();
}

std::vector<std::shared_ptr<BlockModel>> InGameArisingBlocksController::availableModels() const {
    // Gathered in a pass of its own, since a crab may stand in the bank before its colour. Colours
    // with bits 1 and 4 give 5: a crab with bit 4 is kept, one with bit 2 is dropped.
    int colours = 0;
    for (auto& model : grid()->level().blockBank)
        if (model->isBasicColored()) colours |= model->linkBit;
    std::vector<std::shared_ptr<BlockModel>> models;
    for (auto& model : grid()->level().blockBank)
        if (dynamic_cast<const ArisingBlockModel*>(model.get()) && (model->linkBit & colours))
            models.push_back(model);
    return models;
}

}
