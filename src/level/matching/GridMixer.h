// Gives the blocks of the played sector other places among themselves, when the player has no swap left. Only plain ones
// move, and none on a place that the level keeps out of it.
#pragma once

#include "level/matching/BlockChainDamager.h"

namespace game {

class GridMixer {
public:
    GridMixer(const InGameGrid& grid, BlockChainDamager& matches);

    bool canMix() const { return places_.size() > 1; }
    bool mix();   // no match is ready afterwards; false: no order has a swap
    double fly(); // their pictures follow, for so many seconds
    // Gives plain blocks, covered ones too, new colours until there is a swap; false when none of them gives one.
    bool recolour();

private:
    const InGameGrid& grid_;
    BlockChainDamager& matches_;
    CellPositions places_;
    std::vector<std::pair<LifeRef<Block>, Vec3>> before_; // where each stood, in the world
};

}
