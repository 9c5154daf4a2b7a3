// Where new blocks enter the board. BlockGeneratorCellStrategy decides which; what stands in a queue comes before anything
// that is drawn by lot.
#pragma once

#include "level/board/Cell.h"

namespace game {

class BlockGeneratorCell : public Cell {
public:
    using Stack = std::vector<int>; // ids of block models, from the inside out

    std::deque<Stack> forcedGenerationBlockQueue; // first what the level prescribes…
    bool infiniteForcedGenerationBlockQueue = false;
    std::deque<Stack> generationBlockQueue; // … then what was chosen to suit the player

    bool showsQueue = false;    // the player sees what comes, as long as it is prescribed
    bool isEmptyQueue() const { // nothing is left to show
        return showsQueue && !infiniteForcedGenerationBlockQueue && forcedGenerationBlockQueue.empty();
    }
    Event<> blockGenerateEvent; // it has dropped something

    void setCellModel(std::shared_ptr<const CellModel> model) override;
    const BlockGeneratorCellModel& model() const {
        return static_cast<const BlockGeneratorCellModel&>(*cellModel);
    }
    static void describe(Describe<BlockGeneratorCell>&);
};

}
