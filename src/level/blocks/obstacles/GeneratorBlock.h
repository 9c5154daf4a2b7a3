// Counts moves and acts at the end of each period.
#pragma once

#include "level/blocks/special/ICountdown.h"
#include "level/board/KindSet.h"
#include "level/board/MoveCounter.h"

namespace game {

class GeneratorBlock : public Block, public virtual ICountdown {
public:
    KindSet supportedTargetBlocks; // on which it puts something
    int countdownValue() const override { return moves_.left(); }

    void setBlockModel(std::shared_ptr<const BlockModel> model) override;
    static void describe(Describe<GeneratorBlock>&);

protected:
    virtual void applyCounterAction() {}

private:
    void onMove();

    MoveCounter moves_;
};

}
