// A cell that covers several positions, such as a bear. The grid shows it while one of them is played.
#pragma once

#include "level/board/CellPosition.h"

namespace game {

class NonGridCell : public Cell {
public:
    virtual CellPositions coveredCellPositions() const = 0;
    virtual CellPositions observingCellPositions() const = 0;
    virtual void hideFromCurrentSector() = 0;
    virtual void showInCurrentSector() = 0;
};

}
