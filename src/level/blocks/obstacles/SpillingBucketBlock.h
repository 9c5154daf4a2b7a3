// A paint pot. Once it is hit it lies there and colours blocks around it every few moves.
#pragma once

#include "level/blocks/special/ICountdown.h"
#include "level/board/KindSet.h"
#include "level/board/MoveCounter.h"

namespace game {

class SpillingBucketBlock : public Block, public virtual ICountdown {
public:
    KindSet targetBlocks; // which it colours
    std::string createdView = "cyanBlock";

    int countdownValue() const override { return isDamaged_ ? 1 : 2; }

    void setBlockModel(std::shared_ptr<const BlockModel> model) override;
    static void describe(Describe<SpillingBucketBlock>&);

protected:
    void onDamage(bool makeCarpet) override;

private:
    void onMove();
    void drop();

    MoveCounter moves_;
    bool isDamaged_ = false;
};

}
