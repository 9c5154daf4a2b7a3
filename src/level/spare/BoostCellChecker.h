// For developers: tells all about a place, into the log and on the screen.
#pragma once

#include "level/boosts/LocalBoost.h"

namespace game {

class BoostCellChecker : public LocalBoost {
public:
    bool isDebugBoost() const override { return true; }
    CellPositions getTargetCellPositions(CellPosition& from) const override { return {&from}; }
    void onTouchUp(CellPosition& position) override;

    // Its slot, ground and blocks.
    static std::vector<std::string> describePlace(const CellPosition& position);

    static void describe(Describe<BoostCellChecker>&);
};

}
