/*
 * Gives a generator cell its model and resets what the last one left behind: locks, both queues,
 * their flags and the event.
 */
#include "level/generation/BlockGeneratorCell.h"

namespace game {

DESCRIBE(BlockGeneratorCell) { d.base<Cell>().tag(elementType, "block generator cell"); }

void BlockGeneratorCell::setCellModel(std::shared_ptr<const CellModel> model) {
    Cell::setCellModel(std::move(model));
    lockBit = nowhere;
    forcedGenerationBlockQueue.clear();
    generationBlockQueue.clear();
    infiniteForcedGenerationBlockQueue = showsQueue = false;
    blockGenerateEvent.clear();
}

}
