// Hits all its targets in one strike, a moment after the finger has let go. A kind only chooses the targets.
#pragma once

#include "level/boosts/LocalBoost.h"

namespace game {

class LocalDamagingBoost : public LocalBoost {
public:
    double usingDelay = 0.38; // seconds until it strikes

    double boostUsingDuration() const override { return usingDelay + 0.1; }
    void onTouchUp(CellPosition& position) override;

    static void describe(Describe<LocalDamagingBoost>&);

protected:
    virtual bool laysMat(const CellPositions&) const { return false; }

private:
    Steplet damage(CellPositions targets);
};

}
