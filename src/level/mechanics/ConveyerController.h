#pragma once

#include "level/board/RestRule.h"

namespace game {

// Closed belts of positions. After each move all that is on them, ground and blocks, goes on by one place.
class ConveyerController : public RestRule {
public:
    static constexpr double turn = 0.5; // seconds

    void build(const InGameModel& level) override;
    static void describe(Describe<ConveyerController>&);

protected:
    bool isAwake() const override { return !belts_.empty(); }
    double act() override;

private:
    Steplet turnBelts();

    std::vector<CellPositions> belts_;
};

}
