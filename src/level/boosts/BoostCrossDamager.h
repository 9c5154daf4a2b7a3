// The rake: it goes down through a column, then through a row from the left, and hits each place as its teeth reach it.
// Meanwhile nothing falls there.
#pragma once

#include "level/boosts/LocalBoost.h"

namespace game {

class BoostCrossDamager : public LocalBoost {
public:
    double entering = 0.12, down = 0.45, turning = 0.1, across = 0.5, leaving = 0.15; // seconds

    // With a cell, in the order in which the rake comes by.
    static CellPositions lineThrough(const CellPosition& position, bool isVertical);

    double boostUsingDuration() const override { return entering + down + turning + across + leaving; }
    CellPositions getTargetCellPositions(CellPosition& from) const override;
    void onTouchUp(CellPosition& position) override;
    Event<Ref<CellPosition>> struck; // the teeth are there

    static void describe(Describe<BoostCrossDamager>&);

private:
    Steplet rake(Ref<CellPosition> from);
    Steplet sweep(CellPositions line, double seconds, bool startsOnCarpet);
};

}
