// A cell that covers several positions, such as a bear. The grid shows it while one of them is played.
#pragma once

#include "level/session/grid/CellPosition.h"

namespace game {

class NonGridCell : public Cell {
public:
    virtual CellPositions CoveredCellPositions() const = 0;
    virtual CellPositions ObservingCellPositions() const = 0;
    virtual void HideFromCurrentSector() = 0;
    virtual void ShowInCurrentSector() = 0;
};

}
