/*
 * Listens to the blocks that the factory creates, and notes in one flag whether a block of its
 * model's two trigger lists was hurt since the last move. If the flag is clear when a move ends,
 * it puts a block from plagueBlockStack beside one of them, trying the dynamic list before the
 * static one. The cell has to get its model before the blocks are created, since it watches those
 * made after it subscribes.
 */
#include "level/cells/PlagueGeneratorCell.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/board/AbstractInGameCycleController.h"
#include "level/board/BlockFactoryController.h"
#include "level/board/Pick.h"

namespace game {

DESCRIBE(PlagueGeneratorCell) { d.base<Cell>().tag(elementType, "plagueGeneratorCell"); }

namespace {

const PlagueGeneratorCellModel& modelOf(const Cell& cell) {
    return static_cast<const PlagueGeneratorCellModel&>(*cell.cellModel);
}

}

void PlagueGeneratorCell::setCellModel(std::shared_ptr<const CellModel> model) {
    Cell::setCellModel(std::move(model));
    isGotDamage_ = false;
    S::di<BlockFactoryController>()->onCreateBlockEvent.add({this, &PlagueGeneratorCell::onCreateBlock});
    if (auto session = S::di<AbstractInGameCycleController>())
        session->moveFinished.add({this, &PlagueGeneratorCell::onMove});
}

void PlagueGeneratorCell::onCreateBlock(const Ref<Block>& block) {
    int id = block->blockModel->id;
    // A dynamic kind counts as hurt when it is destroyed other than silently, a static one as soon
    // as it is damaged.
    if (std::ranges::count(modelOf(*this).dynamicTriggerBlocks, id))
        block->destroyEventHandler.add(
            {this, [this](const Ref<Block>&, bool isSilent) { isGotDamage_ = isGotDamage_ || !isSilent; }});
    else if (std::ranges::count(modelOf(*this).staticTriggerBlocks, id))
        block->damageEventHandler.add({this, [this] { isGotDamage_ = true; }});
}

void PlagueGeneratorCell::onMove() {
    if (!std::exchange(isGotDamage_, false) && !growBeside(modelOf(*this).dynamicTriggerBlocks))
        growBeside(modelOf(*this).staticTriggerBlocks);
}

bool PlagueGeneratorCell::growBeside(const std::vector<int>& kinds) {
    auto grid = InGameGrid::live();
    auto sources =
        GridOperationsHelper::getCellPositionsByBlocksIds(*grid, {kinds.begin(), kinds.end()}, false);
    auto ids = supportedBlocks.ids(*grid);
    CellPositions places;
    // A neighbour of two sources stands in the list twice, which raises its odds.
    for (auto& source : sources)
        for (auto& near : grid->currentSector().getOrthogonalNeighbourCellPositions(*source))
            if (near->block() && !near->block()->isCollapsing() &&
                ids.contains(near->block()->blockModel->id))
                places.push_back(near);
    auto& made = modelOf(*this).plagueBlockStack;
    if (places.empty() || made.empty()) return false;
    auto block = S::di<BlockFactoryController>()->createBlock(grid->blockBank().getModelById(pick(made)));
    // True although nothing was made, so that onMove does not turn to the static list.
    if (!block) return true;
    GridOperationsHelper::insertBlock(*pick(places), block);
    block->onGenerated();
    return true;
}

}
