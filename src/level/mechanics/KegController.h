// Blows up all kegs whose fuse has burnt down, together, when the board has come to rest after a move. One that goes until
// then doesn't.
#pragma once

#include "level/blocks/special/TNTBlock.h"
#include "level/board/LivingBlocks.h"
#include "level/board/RestRule.h"

namespace game {

class KegController : public RestRule {
public:
    void build(const InGameModel& level) override;
    static void describe(Describe<KegController>&);

protected:
    bool isAwake() const override { return !burntDown().empty(); }
    double act() override;

private:
    std::vector<LifeRef<TNTBlock>> burntDown() const;

    LivingBlocks<TNTBlock> kegs_;
};

}
