// Finds what keeps a swap from being a match: covers over blocks of its colour that can be seen but don't count, as ink does.
#pragma once

#include "level/board/GridSector.h"

namespace game {

class CoveredMatch {
public:
    // Of a block that has just come here: the covered ones that would match with it, or none.
    static CellPositions find(const GridSector& sector, const Ref<CellPosition>& position);
};

}
