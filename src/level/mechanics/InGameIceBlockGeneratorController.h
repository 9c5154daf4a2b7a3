// Lets ice machines freeze one block after each move in which the player broke no ice: first around them, then around the ice
// that reaches them. It leaves some blocks free, and rests for a move when all ice is gone.
#pragma once

#include "level/blocks/obstacles/IceGeneratorBlock.h"
#include "level/board/LivingBlocks.h"
#include "level/board/RestRule.h"

namespace game {

class InGameIceBlockGeneratorController : public RestRule {
public:
    static constexpr int amountFreeCells = 5;

    void build(const InGameModel& level) override;
    static void describe(Describe<InGameIceBlockGeneratorController>&);

protected:
    bool isAwake() const override { return !machines_.here().empty(); }
    double act() override;

private:
    CellPositions ring() const;
    CellPositions placesBeyond(const CellPositions& ring) const;

    LivingBlocks<IceGeneratorBlock> machines_;
    LivingBlocks<Block> ice_;
    bool hasRested_ = false;
};

}
