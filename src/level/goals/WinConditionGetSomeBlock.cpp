/*
 * Counts blocks of certain views as they die. While the goal is open, each matching block that the
 * factory creates is followed and gets the alternative death; its destroy event leads to
 * countWhenGone(), which counts it once its view has gone. When enough have landed, onComplete()
 * gives the blocks that are still followed their normal death back.
 */
#include "level/goals/WinConditionGetSomeBlock.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/board/BlockFactoryController.h"

namespace game {

DESCRIBE(WinConditionGetSomeBlock) {
    d.base<WinCondition>().creates<WinCondition>().tag(elementType, "get some block");
}

void WinConditionGetSomeBlock::readModel() {
    auto& model = static_cast<const BlockWinConditionModel&>(*winConditionModel);
    std::vector<std::string> views;
    // Ids without a model are skipped; if none is left, create() drops the goal.
    for (int id : model.targetBlocks)
        if (auto block = grid_->level().getBlockModelByID(id)) views.push_back(block->view);
    aimAt(model.targetBlockCount, std::move(views));
}

void WinConditionGetSomeBlock::start() {
    S::di<BlockFactoryController>()->onCreateBlockEvent.add({this, &WinConditionGetSomeBlock::onCreateBlock});
}

bool WinConditionGetSomeBlock::isMatchedTarget(const CellPosition& position) const {
    return std::ranges::any_of(position.blockStack(),
                               [&](auto& block) { return isMatchedTarget(block->blockModel->view); });
}

// Collects three sorts of places: those that can produce the first target view, those where a
// target has lives or can't move, and, for a movable target without lives, the positions below it
// on its way down. A position can be listed more than once, for instance when two targets fall
// through it.
CellPositions WinConditionGetSomeBlock::servingPositions() const {
    CellPositions positions;
    auto model = grid_->blockBank().getModelByView(targetViews().front());
    for (auto& position : grid_->currentSector().allCellPositionList()) {
        if (model && position->canProduceBlock(*model)) positions.push_back(position);
        for (auto& block : position->blockStack()) {
            if (!isMatchedTarget(block->blockModel->view) || block->blockModel->isBasicColored()) continue;
            if (block->lifeCount > 0 || !block->dynamic()) {
                positions.push_back(position);
                continue;
            }
            // Limits the walk, which would not end on a circle of teleports.
            int most = GridSector::maxHeight; // ways may run in circles
            for (auto next = position->cpFallTo; next && most > 0; next = next->cpFallTo, --most)
                positions.push_back(next);
        }
    }
    return positions;
}

void WinConditionGetSomeBlock::onCreateBlock(const Ref<Block>& block) {
    // Until the board is built, matching blocks are followed even if nothing remains to be done;
    // after that, a reached goal takes no more.
    if (!isMatchedTarget(block->blockModel->view) || (checkOnWin() && grid_->isBuildComplete())) return;
    targetBlocks_.push_back(block);
    block->destroyEventHandler.add({this, &WinConditionGetSomeBlock::onBlockDestroyed});
    block->setAlternativeDeath();
    if (block->blockModel->spreads && grid_->isBuildComplete()) increaseTargetAmount(1); // all of it must go
}

void WinConditionGetSomeBlock::onBlockDestroyed(const Ref<Block>& block, bool isSilent) {
    // Silent deaths leave the list too, but bring no progress.
    std::erase(targetBlocks_, LifeRef<Block>(block));
    if (!isSilent) countWhenGone(block->view);
}

void WinConditionGetSomeBlock::removeBlockFromTargets(const Ref<Block>& block) {
    // The handler goes with the entry, so the block's later death isn't counted.
    if (std::erase(targetBlocks_, LifeRef<Block>(block)))
        block->destroyEventHandler.remove({this, &WinConditionGetSomeBlock::onBlockDestroyed});
}

void WinConditionGetSomeBlock::onComplete() {
    for (auto& block : targetBlocks_)
        if (block) block->setNormalDeath();
}

}
