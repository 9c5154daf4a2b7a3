/*
 * Helpers that work on block stacks from outside: they insert a block, destroy one at a position
 * without placing it, strip a stack down, and search the sector by block id. Those that change a
 * stack hold the position's lock while they do so.
 */
#include "level/board/GridOperationsHelper.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/board/BlockFactoryController.h"

namespace game {

void GridOperationsHelper::insertBlock(CellPosition& position, const LifeRef<Block>& targetBlock,
                                       const LifeRef<Block>& parentBlock) {
    if (!position.hasCell() || !targetBlock) return;
    Lock lock = position.lock();
    // The new block takes over what its place covered. With A over B, inserting T gives T, A, B
    // without a parent, and A, T, B with A as the parent.
    auto covered = parentBlock ? parentBlock->setDecoratedBlock(targetBlock) : position.setBlock(targetBlock);
    if (covered) targetBlock->setDecoratedBlock(covered);
}

void GridOperationsHelper::collectFrom(CellPosition& position, const std::shared_ptr<const BlockModel>& model,
                                       Vec2 offset) {
    auto block = S::di<BlockFactoryController>()->createBlock(model);
    if (!block) return;
    // The block never joins the position's stack. It gets just the reference and a place in the
    // world, so that its destruction starts from there.
    block->cellPosition = &position;
    block->node()->setPosition(position.node()->position() + offset);
    block->destroySelf();
}

void GridOperationsHelper::cleanUpBlockStack(CellPosition& position) {
    Lock lock = position.lock();
    auto stack = position.blockStack();
    // Starts at 1 to keep the outermost block. The stack is a copy, so blocks can unlink
    // themselves during the loop.
    for (size_t i = 1; i < stack.size(); ++i) stack[i]->destroySelf();
}

std::vector<LifeRef<Block>> GridOperationsHelper::getCellPositionBlocksByIds(const CellPosition& position,
                                                                             const Ids& ids,
                                                                             bool isAnyBlock) {
    auto blocks = position.blockStack();
    // The outermost block is first in the stack, so cutting to one entry leaves the covered blocks
    // out of the search.
    if (!isAnyBlock && !blocks.empty()) blocks.resize(1);
    std::erase_if(blocks, [&](auto& block) { return !ids.contains(block->blockModel->id); });
    return blocks;
}

std::vector<LifeRef<Block>> GridOperationsHelper::getBlocksByIds(const InGameGrid& grid, const Ids& ids,
                                                                 bool isAnyBlock) {
    std::vector<LifeRef<Block>> all;
    for (auto& position : grid.currentSector().allCellPositionList()) {
        auto blocks = getCellPositionBlocksByIds(*position, ids, isAnyBlock);
        all.insert(all.end(), blocks.begin(), blocks.end());
    }
    return all;
}

CellPositions GridOperationsHelper::getCellPositionsByBlocksIds(const InGameGrid& grid, const Ids& ids,
                                                                bool isAnyBlock) {
    // Starts from the unlocked list, where getBlocksByIds takes the full one, so the two can
    // disagree about a position.
    auto positions = grid.currentSector().unlockedCellPositionList();
    std::erase_if(positions,
                  [&](auto& one) { return getCellPositionBlocksByIds(*one, ids, isAnyBlock).empty(); });
    return positions;
}

GridOperationsHelper::Ids GridOperationsHelper::getBlocksByMask(
    const BlockModelBank& bank, const std::vector<std::shared_ptr<BlockModel>>& models,
    const std::vector<std::shared_ptr<BlockModelComparisonMask>>& masks) {
    Ids ids;
    for (size_t i = 0; i < models.size(); ++i) {
        // Masks pair up with models by index and are used only if there are enough for all: with 3
        // models and 2 masks, every comparison goes without one.
        auto* mask = masks.size() >= models.size() ? masks[i].get() : nullptr;
        for (auto& model : bank.getModelsList())
            if (model->equalsBlockModel(*models[i], mask)) ids.insert(model->id);
    }
    return ids;
}

}
