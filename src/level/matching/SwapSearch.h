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
    SwapSearch(BlockChainDamager& matches, const GridSector& sector) : matches_(matches), sector_(sector) {}

    std::vector<ShuffleDescription> all() const { return find(false); }
    bool any() const { return !find(true).empty(); }

private:
    std::vector<ShuffleDescription> find(bool onlyOne) const;

    BlockChainDamager& matches_;
    const GridSector& sector_;
};

}
