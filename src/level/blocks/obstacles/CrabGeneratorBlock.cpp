/*
 * Puts a new block on a random neighbour when the base class's move counter runs out. The model's
 * targetBlock says what is created, and supportedTargetBlocks where it may go.
 */
#include "level/blocks/obstacles/CrabGeneratorBlock.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/blocks/obstacles/MovableBlock.h"
#include "level/board/BlockFactoryController.h"
#include "level/board/Pick.h"
#include "models/elements/BlockKinds.h"

namespace game {

DESCRIBE(CrabGeneratorBlock) { d.base<GeneratorBlock>().tag(elementType, "crabGeneratorBlock"); }

void CrabGeneratorBlock::applyCounterAction() {
    auto grid = InGameGrid::live();
    auto ids = supportedTargetBlocks.ids(*grid);
    auto places = grid->currentSector().getNeighbourCellPositions(*cellPosition);
    // The search by id comes first, so a position without a matching block is dropped before its
    // block is dereferenced.
    std::erase_if(places, [&](auto& place) {
        return GridOperationsHelper::getCellPositionBlocksByIds(*place, ids, true).empty() ||
               place->block()->isCollapsing();
    });
    auto model =
        grid->blockBank().getModelById(static_cast<const CrabGeneratorBlockModel&>(*blockModel).targetBlock);
    // The period is over all the same; the next attempt comes when the counter runs out again.
    if (places.empty() || !model) return;
    auto& place = pick(places);
    auto crab = S::di<BlockFactoryController>()->createBlock(model);
    GridOperationsHelper::insertBlock(*place, crab);
    // The crab already sits on its place. The event names the cave as the start, though the crab
    // was never on it.
    if (auto walker = crab.as<MovableBlock>()) walker->moveAction.raise(cellPosition, place); // it walks in
}

}
