/*
 * Listens for touches on the cells of the current sector, keeps the first in firstCell_, and
 * exchanges it with the second. Activation subscribes; the finished exchange or the tool's
 * destruction unsubscribes.
 */
#include "tools/debug/level/SwapCellPosition.h"

#include "engine/base/Text.h"
#include "level/board/InGameGrid.h"
#include "tools/debug/ToolHand.h"

namespace game {

DESCRIBE(SwapCellPosition) {
    d.base<BaseDebugTool>();
    // The cast picks the overload without arguments, since activateTool has more than one.
    d.call("ActivateTool", static_cast<void (SwapCellPosition::*)()>(&SwapCellPosition::activateTool));
}

void SwapCellPosition::toolAction() {
    firstCell_ = nullptr;
    // Removing first keeps a second activation from subscribing twice to the same cells.
    hearTouches(false);
    hearTouches(true);
}

void SwapCellPosition::hearTouches(bool on) {
    auto grid = InGameGrid::live();
    // Without a finished grid there are no cells to subscribe to, so the call does nothing.
    if (!grid || !grid->isBuildComplete()) return;
    for (auto& position : grid->currentSector().allCellPositionList())
        if (on)
            position->onTouchDownEvent.add({this, &SwapCellPosition::onTouchDown});
        else
            position->onTouchDownEvent.remove({this, &SwapCellPosition::onTouchDown});
}

void SwapCellPosition::onTouchDown(const Ref<CellPosition>& position) {
    if (!firstCell_) {
        firstCell_ = position;
    } else if (firstCell_->block() && position->block()) {
        // Listening ends before the exchange is sent, so no further touch reaches this tool while
        // the blocks move.
        hearTouches(false);
        ToolHand::doActs(Text::format("exchange {0},{1} {2},{3}", firstCell_->globalCol + 1,
                                      firstCell_->globalRow + 1, position->globalCol + 1,
                                      position->globalRow + 1));
        completeAction();
    }
}

}
