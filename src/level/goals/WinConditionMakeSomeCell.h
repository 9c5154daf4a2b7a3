// The goal to cover the whole board with some kind of ground.
#pragma once

#include "level/goals/WinConditionGetSomeCell.h"

namespace game {

class WinConditionMakeSomeCell : public WinConditionGetSomeCell {
public:
    bool isLeftAt(const CellPosition& position) const override;
    static void describe(Describe<WinConditionMakeSomeCell>&);

protected:
    void start() override;
    void onCellCreated(const Ref<Cell>& cell) override;

private:
    void countBoard();
};

}
