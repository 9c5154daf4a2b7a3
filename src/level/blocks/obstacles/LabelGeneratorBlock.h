// A post box. Every few moves it throws a letter over a block, as long as the level collects letters.
#pragma once

#include "level/board/KindSet.h"
#include "level/board/MoveCounter.h"

namespace game {

class LabelGeneratorBlock : public Block {
public:
    KindSet supportedBlocks; // which get letters
    std::string generatedView = "bv_blackLabel";

    void setBlockModel(std::shared_ptr<const BlockModel> model) override;
    static void describe(Describe<LabelGeneratorBlock>&);

private:
    void onMove();

    MoveCounter moves_;
};

}
