#pragma once

#include "level/blocks/base/Block.h"
#include "level/blocks/special/ICountdown.h"

namespace game {

// Counts the player's moves. At the end of its period it takes some away (or gives some), then rests. A hit starts its
// count again.
class SharkBlock : public Block, public virtual ICountdown {
public:
    int Counter() const { return counter_; }
    int FullPeriod() const;
    int CountdownValue() const override { return FullPeriod() - counter_; }
    Event<Ref<SharkBlock>> Bites;

    void setBlockModel(std::shared_ptr<const BlockModel> model) override;
    bool damage(DamageType type, bool makeCarpet = false, bool isSilent = false) override;

    static void describe(Describe<SharkBlock>&);

private:
    void OnStartStepEvent();

    int counter_ = 0, lastStep_ = -1;
    bool gotDamage_ = false; // the next move doesn't count
};

}
