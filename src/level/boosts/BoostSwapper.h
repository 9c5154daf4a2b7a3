// The glove: two neighbours change places, whether they match or not. The first one is chosen by a finger that goes down on
// it, or where the glove is dropped; the second by dragging or by another tap.
#pragma once

#include "level/boosts/LocalBoost.h"

namespace game {

class BoostSwapper : public LocalBoost {
public:
    double grip = 0.12, animDuration = 0.25; // seconds: until it holds the first one, and of the slide

    const Ref<CellPosition>& selectedCellPosition() const { return selected_; } // or none
    Event<Ref<CellPosition>, Ref<CellPosition>> swapStarted;

    double boostUsingDuration() const override { return 2 * grip + animDuration; }
    // It, and those it may change with.
    CellPositions getTargetCellPositions(CellPosition& from) const override;
    CellPositions helpTargets() const override;
    void onTouchUp(CellPosition& position) override;

    static void describe(Describe<BoostSwapper>&);

protected:
    void onDeactivate() override;
    void onTouchEnter(CellPosition& position) override;

private:
    void select(CellPosition& position);
    void swapWith(CellPosition& second);
    Steplet exchange(Ref<CellPosition> first, Ref<CellPosition> second);

    Ref<CellPosition> selected_;
};

}
