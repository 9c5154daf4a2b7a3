// Closed belts of positions. After each move all that is on them, ground and blocks, goes on by one place, belt after belt.
#pragma once

#include "level/board/RestRule.h"

namespace game {

class ConveyerController : public RestRule {
public:
    static constexpr double turn = 0.5; // seconds

    const std::vector<CellPositions>& belts() const { return belts_; } // each in the order of its way
    void build(const InGameModel& level) override;
    static void describe(Describe<ConveyerController>&);

protected:
    bool isAwake() const override { return !belts_.empty(); }
    int turns() const override { return int(belts_.size()); }
    double act() override;

private:
    Steplet turnBelt(const CellPositions& belt);

    std::vector<CellPositions> belts_;
    size_t next_ = 0;
};

}
