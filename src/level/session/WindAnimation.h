// Shows how gravity runs on a board: a breath goes from the generators from block to block.
#pragma once

#include "level/board/InGameGrid.h"

namespace game {

class WindAnimation {
public:
    // `mode`, as the level names it, says where a breath ends and waits for another one to pass by: where gravity turns (1),
    // where nothing falls from (2), or before the turn (3).
    WindAnimation(const InGameGrid& grid, int mode);
    bool step(); // each breath goes on by one position; false when all have ended

private:
    void wake(const CellPosition& passing);
    void goOn(const CellPosition& from);
    bool isFree(const Ref<CellPosition>& position) const;
    void enter(const Ref<CellPosition>& position);

    const GridSector& sector_;
    int mode_;
    CellPositions front_, waiting_;
    std::set<const CellPosition*> usedByAnimation_;
};

}
