// The goal to bring the character home: it counts his steps.
#pragma once

#include "level/goals/WinCondition.h"

namespace game {

class TunnelController;

class WinConditionPassTheTunnel : public WinCondition {
public:
    bool isCell() const override { return false; }
    using WinCondition::isMatchedTarget;
    bool isMatchedTarget(const CellPosition& position) const override;
    CellPositions servingPositions() const override;
    static void describe(Describe<WinConditionPassTheTunnel>&);

protected:
    void readModel() override { aimAt(1, {"characterBlockView"}); } // until the way is known
    void start() override;

private:
    Ref<TunnelController> tunnel() const;
};

}
