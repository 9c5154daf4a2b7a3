// Puts bonuses where plain blocks stand.
#pragma once

#include "level/board/InGameGrid.h"

namespace game {

class BonusPlacer {
public:
    // Where there is room for one in the played sector, in random order.
    static CellPositions places(const InGameGrid& grid);
    // The level needn't know the view.
    static void place(CellPosition& position, const std::string& view);
};

}
