// Lets the crabs climb after each move, the highest first, and brings new ones every few moves: as many as the goals still
// need and the level allows, in colours that it has.
#pragma once

#include "level/blocks/obstacles/ArisingBlock.h"
#include "level/board/GridBuilderExtension.h"
#include "level/board/LivingBlocks.h"
#include "level/board/MoveCounter.h"

namespace game {

class InGameArisingBlocksController : public GridBuilderExtension {
public:
    void build(const InGameModel& level) override;
    static void describe(Describe<InGameArisingBlocksController>&);

private:
    void onMove();
    void generateBlocks();
    int wanted() const; // by the goals
    std::vector<std::shared_ptr<BlockModel>> availableModels() const;

    LivingBlocks<ArisingBlock> crabs_;
    MoveCounter moves_;
};

}
