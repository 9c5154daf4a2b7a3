// Which blocks each generator has to drop for a simulated refill to come true.
#pragma once

#include "level/adaptive/simulation/CellTable.h"

namespace game::simulation {

class GenerationQueues {
public:
    static constexpr int maxGenerate = numCells;

    // `block` and `decorator` are ids of block models; the second covers the first, 0: nothing does. False when there are
    // as many as the board has cells, or the place is outside.
    bool add(int row, int column, int block, int decorator);

    int getAmount(int row, int column) const;
    // In the order in which they drop.
    std::vector<int> getGeneratedBlocks(int row, int column) const;
    std::vector<int> getGeneratedDecorators(int row, int column) const;

private:
    struct Item {
        int cell, block, decorator;
    };
    std::vector<int> at(int row, int column, int Item::*value) const;

    std::vector<Item> items_;
};

}
