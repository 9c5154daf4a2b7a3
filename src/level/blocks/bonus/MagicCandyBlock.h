// A bonus that takes others along when it dies. Its death has two stages: hit for the last time it stays where it is and
// lights up, then it goes off and leaves. Hits in between do nothing.
#pragma once

#include "level/board/Block.h"

namespace game {

class MagicCandyBlock : public Block {
public:
    virtual int radius() const { return 1; } // of its blast, in cells
    // What goes with it from there, wave after wave.
    virtual std::vector<CellPositions> getAffectedCellPositions(const CellPosition& centre) const = 0;
    virtual double burningTime() const { return 0; } // seconds until it goes off; 0: the usual ones
    virtual void applyDelayedDamageEffects() {}      // as it goes off

    void prepareForCombo() { isInCombo_ = true; } // it leaves without a blast of its own
    void destroySelfForced() { Block::destroySelf(); }

    void setBlockModel(std::shared_ptr<const BlockModel> model) override;
    bool restoreDoubleTapDamaged() const override { return true; }
    bool damage(DamageType type, bool makeCarpet = false, bool isSilent = false) override;
    void destroySelf(bool isSilent = false) override;

    static void describe(Describe<MagicCandyBlock>&);

private:
    bool wasAttemptToDestroySelf_ = false, isInCombo_ = false;
};

}
