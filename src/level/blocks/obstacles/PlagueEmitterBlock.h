// Spits new ink beside itself when none can spread. InGamePlagueController says when.
#pragma once

#include "level/blocks/special/ICountdown.h"
#include "level/board/Block.h"

namespace game {

class PlagueEmitterBlock : public Block, public virtual ICountdown {
public:
    bool isReady() const { return isReady_; } // it will after the next move, unless the player hurts some ink
    void setReady(bool isReady);
    int countdownValue() const override { return isReady_ ? 1 : 2; }

    void setBlockModel(std::shared_ptr<const BlockModel> model) override;
    static void describe(Describe<PlagueEmitterBlock>&);

private:
    bool isReady_ = false;
};

}
