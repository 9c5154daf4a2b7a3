/*
 * Edits and searches the block stacks of positions. The edits hold a lock on the position while
 * its chain is being changed, and the searches by id share GetCellPositionBlocksByIds, where
 * isAnyBlock chooses between the whole stack and its top.
 */
#include "level/session/grid/GridOperationsHelper.h"

namespace game {

void GridOperationsHelper::InsertBlock(CellPosition& position, const LifeRef<Block>& targetBlock,
                                       const LifeRef<Block>& parentBlock) {
    if (!position.HasCell() || !targetBlock) return;
    Lock lock = position.lock();
    // Takes the old link first, then hangs it under the new block: with A over B, T below parent A
    // gives A, T, B, and without a parent T, A, B.
    auto covered = parentBlock ? parentBlock->setDecoratedBlock(targetBlock) : position.SetBlock(targetBlock);
    if (covered) targetBlock->setDecoratedBlock(covered);
}

void GridOperationsHelper::CleanUpBlockStack(CellPosition& position) {
    Lock lock = position.lock();
    auto stack = position.BlockStack();
    // Starts at 1, so the top block stays.
    for (size_t i = 1; i < stack.size(); ++i) stack[i]->destroySelf();
}

std::vector<LifeRef<Block>> GridOperationsHelper::GetCellPositionBlocksByIds(const CellPosition& position,
                                                                             const Ids& ids,
                                                                             bool isAnyBlock) {
    auto blocks = position.BlockStack();
    // With 5 over 7 and ids of {7}, nothing is found unless isAnyBlock is set.
    if (!isAnyBlock && !blocks.empty()) blocks.resize(1);
    std::erase_if(blocks, [&](auto& block) { return !ids.contains(block->blockModel->Id); });
    return blocks;
}

std::vector<LifeRef<Block>> GridOperationsHelper::GetBlocksByIds(const InGameGrid& grid, const Ids& ids,
                                                                 bool isAnyBlock) {
    std::vector<LifeRef<Block>> all;
    for (auto& position : grid.currentSector().allCellPositionList()) {
        auto blocks = GetCellPositionBlocksByIds(*position, ids, isAnyBlock);
        all.insert(all.end(), blocks.begin(), blocks.end());
    }
    return all;
}

CellPositions GridOperationsHelper::GetCellPositionsByBlocksIds(const InGameGrid& grid, const Ids& ids,
                                                                bool isAnyBlock) {
    // Unlike GetBlocksByIds, this leaves locked positions out.
    auto positions = grid.currentSector().UnlockedCellPositionList();
    std::erase_if(positions,
                  [&](auto& one) { return GetCellPositionBlocksByIds(*one, ids, isAnyBlock).empty(); });
    return positions;
}

GridOperationsHelper::Ids GridOperationsHelper::GetBlocksByMask(
    const BlockModelBank& bank, const std::vector<std::shared_ptr<BlockModel>>& models,
    const std::vector<std::shared_ptr<BlockModelComparsionMask>>& masks) {
    Ids ids;
    for (size_t i = 0; i < models.size(); ++i) {
        // Masks count only if there is one for each model: with three models and two masks, all
        // three are compared without one.
        auto* mask = masks.size() >= models.size() ? masks[i].get() : nullptr;
        for (auto& model : bank.GetModelsList())
            if (model->EqualsBlockModel(*models[i], mask)) ids.insert(model->Id);
    }
    return ids;
}

}
