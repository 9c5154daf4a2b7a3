// Finds the swaps that the player could make.
#pragma once

#include "level/blocks/base/BlockChainDamager.h"

namespace game {

struct ShuffleDescription {
    Ref<CellPosition> SourceCellPosition, TargetCellPosition;
    CellPositions ShuffleChain; // whose blocks it would match, where they stand now
    bool IsCombo = false;       // of two bonuses
};

class SwapSearch {
public:
    SwapSearch(BlockChainDamager& matches, const GridSector& sector) : matches_(matches), sector_(sector) {}

    std::vector<ShuffleDescription> All() const { return find(false); }
    bool Any() const { return !find(true).empty(); }

private:
    std::vector<ShuffleDescription> find(bool onlyOne) const;

    BlockChainDamager& matches_;
    const GridSector& sector_;
};

}
