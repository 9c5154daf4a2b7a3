#pragma once

#include "level/session/grid/Cell.h"

namespace game {

// Where new blocks enter the board. BlockGeneratorCellStrategy decides which.
class BlockGeneratorCell : public Cell {
public:
    using Stack = std::vector<int>; // ids of block models, from the inside out

    // What comes before anything that is drawn by lot.
    std::deque<Stack> ForcedGenerationBlockQueue;
    bool InfiniteForcedGenerationBlockQueue = false;
    bool showsQueue = false; // the player sees what comes

    Event<> QueueChanged;

    const BlockGeneratorCellModel& model() const {
        return static_cast<const BlockGeneratorCellModel&>(*cellModel);
    }
    static void describe(Describe<BlockGeneratorCell>&);
};

}
