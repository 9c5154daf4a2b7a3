/*
 * Answers whether two positions may swap their blocks, or whether one block may be pushed into an
 * empty position.
 */
#include "level/session/grid/GridShuffleOperations.h"

namespace game {

bool GridShuffleOperations::ValidateShuffleCellPosition(const CellPosition& position) {
    auto& block = position.block();
    return block && !position.IsLock() && block->dynamic() && !block->UnShufflable() &&
           !block->isCollapsing() && !block->IsKindaCollapsing;
}

bool GridShuffleOperations::IsShuffleAvailable(const CellPosition& source, const CellPosition& target) {
    // WillShuffle checks cells and walls, WillLink adds the distance and the cells' closed sides.
    // Diagonal neighbours pass both if nothing closes them.
    return ValidateShuffleCellPosition(source) && ValidateShuffleCellPosition(target) &&
           source.WillShuffle(target) && source.WillLink(target);
}

bool GridShuffleOperations::IsPushAvailable(const CellPosition& source, const CellPosition& target) {
    return ValidateShuffleCellPosition(source) && !target.block() && !target.IsLock() &&
           source.WillShuffle(target) && source.WillLink(target);
}

}
