// Finds the swaps that the player could make.
#pragma once

#include "level/matching/BlockChainDamager.h"

namespace game {

struct ShuffleDescription {
    Ref<CellPosition> sourceCellPosition, targetCellPosition;
    CellPositions shuffleChain; // whose blocks it would match, where they stand now
    bool isCombo = false;       // of two bonuses
};

class SwapSearch {
public:
    SwapSearch(BlockChainDamager& matches, const GridSector& sector)
        : SwapSearch(matches, sector, sector.allCellPositionList()) {}
    // Only from these positions to the ones above them and on their right. They live as long as the search.
    SwapSearch(BlockChainDamager& matches, const GridSector& sector, const CellPositions& places)
        : matches_(matches), sector_(sector), places_(places) {}

    std::vector<ShuffleDescription> all() const { return find(false); }
    bool any() const { return !find(true).empty(); }

private:
    std::vector<ShuffleDescription> find(bool onlyOne) const;

    BlockChainDamager& matches_;
    const GridSector& sector_;
    const CellPositions& places_;
};

}
