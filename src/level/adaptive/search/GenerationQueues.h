// Which blocks each generator has to drop for a simulated refill to come true.
#pragma once

#include "level/adaptive/simulation/CellTable.h"

namespace game::simulation {

class GenerationQueues {
public:
    static constexpr int maxGenerate = numCells;

    // False when there are as many as the board has cells, or the place is outside.
    bool add(int row, int column, int block, int decorator);

    int getAmount(int row, int column) const;
    // In the order in which they drop.
    std::vector<int> getGeneratedBlocks(int row, int column) const; // codes
    std::vector<int> getGeneratedDecorators(int row,
                                            int column) const; // ids of block models that cover them, or 0

private:
    struct Item {
        int cell, block, decorator;
    };
    std::vector<int> at(int row, int column, int Item::*value) const;

    std::vector<Item> items_;
};

}
