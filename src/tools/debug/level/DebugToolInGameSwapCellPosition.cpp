/*
 * Gathers two touched cells and sends them as one "exchange" command, with firstCell_ as the only
 * memory between touches.
 */
#include "tools/debug/level/DebugToolInGameSwapCellPosition.h"

#include "engine/base/Text.h"
#include "tools/debug/ToolHand.h"

namespace game {

DESCRIBE(DebugToolInGameSwapCellPosition) { d.base<DebugInGameDependedTool>(); }

void DebugToolInGameSwapCellPosition::onClickActivateButtonInternal() {
    DebugInGameDependedTool::onClickActivateButtonInternal();
    // Without this, a cell left over from a half-made choice would become the first of the next
    // pair.
    firstCell_ = nullptr;
}

void DebugToolInGameSwapCellPosition::onTouchUp(const Ref<CellPosition>& position) {
    if (!firstCell_) {
        firstCell_ = position;
    } else if (firstCell_->block() && position->block()) {
        // Each index is raised by one: column 0, row 2 and column 1, row 2 give "exchange 1,3
        // 2,3".
        ToolHand::doActs(Text::format("exchange {0},{1} {2},{3}", firstCell_->globalCol + 1,
                                      firstCell_->globalRow + 1, position->globalCol + 1,
                                      position->globalRow + 1));
        onClickActivateButtonInternal();
    }
}

}
