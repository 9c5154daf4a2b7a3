// Lets the vines of the played sector grow twice after each move in which the player tore none: over ground beside them, or
// from there around the block that stands on it.
#pragma once

#include "level/blocks/obstacles/IvyBlock.h"
#include "level/board/LivingBlocks.h"
#include "level/board/RestRule.h"

namespace game {

class InGameIvyController : public RestRule {
public:
    static constexpr int actionsPerMove = 2;

    void build(const InGameModel& level) override;
    static void describe(Describe<InGameIvyController>&);

protected:
    bool isAwake() const override;
    double act() override;

private:
    void coverGround(CellPosition& place);
    void coverBlock(CellPosition& place);

    LivingBlocks<IvyBlock> vines_;
};

}
