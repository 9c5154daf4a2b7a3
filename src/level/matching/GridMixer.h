// Gives the blocks of the played sector, or of a part of it, other places among themselves, when the player has no swap left
// there. Only plain ones move, and none on a place that the level keeps out of it.
#pragma once

#include "level/matching/BlockChainDamager.h"

namespace game {

class GridMixer {
public:
    // No swap leads out of the part.
    GridMixer(const InGameGrid& grid, BlockChainDamager& matches, CellPositions part);

    bool canMix() const { return places_.size() > 1; }
    bool mix();   // no match is ready afterwards; false: no order has a swap
    double fly(); // their pictures follow, for so many seconds
    // Gives plain blocks, covered ones too, new colours until there is a swap; false when none of them gives one.
    bool recolour();

private:
    bool isPlayable() const; // no match is ready, and there is a swap

    const InGameGrid& grid_;
    BlockChainDamager& matches_;
    CellPositions part_;
    CellPositions places_;                                // of those that move
    std::vector<std::pair<LifeRef<Block>, Vec3>> before_; // where each stood, in the world
};

}
