// The goal to clear layers of the ground. They fly to its sign.
#pragma once

#include "level/board/Cell.h"
#include "level/goals/WinCondition.h"

namespace game {

class WinConditionGetSomeCell : public WinCondition {
public:
    bool isCell() const override { return true; }
    using WinCondition::isMatchedTarget;
    bool isMatchedTarget(const CellPosition& position) const override;

    static void describe(Describe<WinConditionGetSomeCell>&);

protected:
    void readModel() override;
    void start() override;
    virtual void onCellCreated(const Ref<Cell>& cell); // one that counts
};

}
