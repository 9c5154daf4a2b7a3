/*
 * Decides from the state of two positions whether a block may be swapped or pushed; it changes
 * nothing itself.
 */
#include "level/board/GridShuffleOperations.h"

namespace game {

bool GridShuffleOperations::validateShuffleCellPosition(const CellPosition& position) {
    auto& block = position.block();
    // The null check must stay in front, as the later tests go through the block. An empty
    // position is therefore never valid, and isPushAvailable tests its target separately.
    return block && !position.isLock() && block->dynamic() && !block->unShufflable() &&
           !block->isCollapsing() && !block->isKindaCollapsing;
}

bool GridShuffleOperations::isShuffleAvailable(const CellPosition& source, const CellPosition& target) {
    return validateShuffleCellPosition(source) && validateShuffleCellPosition(target) &&
           source.willShuffle(target) && source.willLink(target);
}

bool GridShuffleOperations::isPushAvailable(const CellPosition& source, const CellPosition& target) {
    return validateShuffleCellPosition(source) && !target.block() && !target.isLock() &&
           source.willShuffle(target) && source.willLink(target);
}

}
