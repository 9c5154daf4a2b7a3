// Fills up with each hit. When it is full, it throws blocks of one colour over plain ones, and starts afresh.
#pragma once

#include "level/blocks/special/ICountdown.h"
#include "level/board/Block.h"

namespace game {

class BucketBlock : public Block, public virtual ICountdown {
public:
    double startFlyDelay = 0.25; // seconds until the first throw
    std::string generateView = "purpleBlock";

    int movesToDrop() const { return movesToDrop_; } // hits left
    int countdownValue() const override { return movesToDrop_; }

    void setBlockModel(std::shared_ptr<const BlockModel> model) override;
    bool damage(DamageType type, bool makeCarpet = false, bool isSilent = false) override;
    bool canProduceBlock(const BlockModel& model) const override { return model.view == generateView; }

    static void describe(Describe<BucketBlock>&);

private:
    int movesToDrop_ = 0;
};

}
