/*
 * Counts ground that appears instead of ground that goes: onCellCreated() replaces the base
 * method, so deaths aren't followed here.
 */
#include "level/goals/WinConditionMakeSomeCell.h"

namespace game {

DESCRIBE(WinConditionMakeSomeCell) {
    d.base<WinConditionGetSomeCell>().creates<WinCondition>().tag(elementType, "make some cell");
}

void WinConditionMakeSomeCell::start() {
    WinConditionGetSomeCell::start();
    grid_->buildComplete.add({this, &WinConditionMakeSomeCell::countBoard});
}

bool WinConditionMakeSomeCell::isLeftAt(const CellPosition& position) const {
    return position.hasCell() && !isMatchedTarget(position);
}

// Replaces the model's amount by the board's own: 60 places with ground, 12 of them covered, leave
// 48.
void WinConditionMakeSomeCell::countBoard() {
    int places = 0, covered = 0;
    for (auto& position : grid_->globalCellPositionList()) {
        places += position->hasCell();
        covered += isMatchedTarget(*position);
    }
    setRequired(places, covered);
}

void WinConditionMakeSomeCell::onCellCreated(const Ref<Cell>&) {
    // Cells made during the build are left to countBoard(), or they would count twice.
    if (grid_->isBuildComplete()) count();
}

}
