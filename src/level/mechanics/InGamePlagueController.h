// Lets the ink of the played sector spread by one place after each move in which the player burst none. Where it can't, an
// emitter spits some beside itself, though not after the first move.
#pragma once

#include "level/blocks/obstacles/PlagueBlock.h"
#include "level/blocks/obstacles/PlagueEmitterBlock.h"
#include "level/board/LivingBlocks.h"
#include "level/board/RestRule.h"

namespace game {

class InGamePlagueController : public RestRule {
public:
    static constexpr int emittersAfterStep = 2;

    void build(const InGameModel& level) override;
    static void describe(Describe<InGamePlagueController>&);

protected:
    bool isAwake() const override { return !ink_.here().empty() || !emitters_.here().empty(); }
    double act() override;

private:
    struct Seed {
        Ref<CellPosition> place;
        LifeRef<PlagueEmitterBlock> emitter;
    };
    CellPositions placesToSpread() const;
    std::vector<Seed> placesToSeed() const;
    std::shared_ptr<const BlockModel> inkModel() const;

    LivingBlocks<PlagueBlock> ink_;
    LivingBlocks<PlagueEmitterBlock> emitters_;
};

}
