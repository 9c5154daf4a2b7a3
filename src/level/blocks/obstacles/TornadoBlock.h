// A waterspout. Where it jumps away it leaves a puddle, which dries up some moves later.
#pragma once

#include "level/blocks/obstacles/MovableBlock.h"

namespace game {

class TornadoBlock : public MovableBlock {
public:
    std::string generatedView = "bv_lightning";
    int destroyPeriod = 2; // moves that a puddle lasts

    void setBlockModel(std::shared_ptr<const BlockModel> model) override;
    static void describe(Describe<TornadoBlock>&);

protected:
    void applyMoving() override;

private:
    struct Puddle {
        LifeRef<Block> block;
        int moves; // left
    };
    std::vector<Puddle> puddles_;
};

}
