// Which swaps the player may make, matching or not.
#pragma once

#include "level/board/CellPosition.h"

namespace game {

class GridShuffleOperations {
public:
    // What stands here may be moved, and nothing else is going on with it.
    static bool validateShuffleCellPosition(const CellPosition& position);
    // Between neighbours.
    static bool isShuffleAvailable(const CellPosition& source, const CellPosition& target);
    // The player may also push a block into a free place beside it.
    static bool isPushAvailable(const CellPosition& source, const CellPosition& target);
};

}
