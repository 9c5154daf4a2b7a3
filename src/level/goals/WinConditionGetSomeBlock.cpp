#include "level/goals/WinConditionGetSomeBlock.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/session/build/BlockFactoryController.h"

namespace game {

void WinConditionGetSomeBlock::start() {
    S::DI<BlockFactoryController>()->onCreateBlockEvent.add({this, &WinConditionGetSomeBlock::onCreateBlock});
}

bool WinConditionGetSomeBlock::IsMatchedTarget(const CellPosition& position) const {
    return std::ranges::any_of(position.BlockStack(),
                               [&](auto& block) { return IsMatchedTarget(block->blockModel->View); });
}

void WinConditionGetSomeBlock::onCreateBlock(const Ref<Block>& block) {
    if (!IsMatchedTarget(block->blockModel->View) || (checkOnWin() && grid_->isBuildComplete())) return;
    targetBlocks_.push_back(block);
    block->destroyEventHandler.add({this, &WinConditionGetSomeBlock::onBlockDestroyed});
    block->setAlternativeDeth();
    bool spreads = block->blockModel->View == "bv_plague"; // all of it must go
    if (spreads && grid_->isBuildComplete()) IncreaseTargetAmount(1);
}

void WinConditionGetSomeBlock::onBlockDestroyed(const Ref<Block>& block, bool isSilent) {
    std::erase(targetBlocks_, LifeRef<Block>(block));
    if (!isSilent) countWhenGone(block->view);
}

void WinConditionGetSomeBlock::RemoveBlockFromTargets(const Ref<Block>& block) {
    if (std::erase(targetBlocks_, LifeRef<Block>(block)))
        block->destroyEventHandler.remove({this, &WinConditionGetSomeBlock::onBlockDestroyed});
}

void WinConditionGetSomeBlock::onComplete() {
    for (auto& block : targetBlocks_)
        if (block) block->setNormalDeath();
}

}
