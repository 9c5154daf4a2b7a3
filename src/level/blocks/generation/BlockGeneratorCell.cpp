/*
 * A new model empties both queues, clears the flags and resets blockGenerateEvent, so nothing
 * queued under the earlier model enters the board.
 */
#include "level/blocks/generation/BlockGeneratorCell.h"

namespace game {

DESCRIBE(BlockGeneratorCell) { d.base<Cell>(); }

void BlockGeneratorCell::SetCellModel(std::shared_ptr<const CellModel> model) {
    Cell::SetCellModel(std::move(model));
    lockBit = nowhere;
    ForcedGenerationBlockQueue.clear();
    GenerationBlockQueue.clear();
    InfiniteForcedGenerationBlockQueue = showsQueue = false;
    blockGenerateEvent.clear();
}

}
