// Finds the swaps that the player could make.
#pragma once

#include "level/session/grid/InGameGrid.h"

namespace game {

struct ShuffleDescription {
    Ref<CellPosition> SourceCellPosition, TargetCellPosition;
    std::vector<Ref<CellPosition>>
        ShuffleChain;     // what it would match, the two swapped ones in each other's place
    bool IsCombo = false; // two bonuses
};

class SwapSearch {
public:
    explicit SwapSearch(const InGameGrid& grid);

    std::vector<ShuffleDescription> All() const { return find(false); }
    bool Any() const { return !find(true).empty(); }

private:
    std::vector<ShuffleDescription> find(bool onlyOne) const;
    std::vector<Ref<CellPosition>> lineThrough(IntVector2 place) const;
    int& colour(IntVector2 place) const;

    const GridSector& sector_;
    mutable std::vector<int> colours_; // with a rim of two
    int width_;
};

}
