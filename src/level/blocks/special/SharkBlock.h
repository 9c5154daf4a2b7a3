// Counts the player's moves. At the end of its period it takes some away (or gives some), then rests. A hit starts its
// count again.
#pragma once

#include "level/blocks/special/ICountdown.h"
#include "level/board/Block.h"

namespace game {

class SharkBlock : public Block, public virtual ICountdown {
public:
    int counter() const { return counter_; }
    int fullPeriod() const;
    int countdownValue() const override { return fullPeriod() - counter_; }
    Event<Ref<SharkBlock>> bites;

    void setBlockModel(std::shared_ptr<const BlockModel> model) override;
    bool damage(DamageType type, bool makeCarpet = false, bool isSilent = false) override;

    static void describe(Describe<SharkBlock>&);

private:
    void onStartStepEvent();

    int counter_ = 0, lastStep_ = -1;
    bool gotDamage_ = false; // the next move doesn't count
};

}
