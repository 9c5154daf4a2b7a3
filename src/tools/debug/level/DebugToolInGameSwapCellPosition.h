// Lets two blocks change places, wherever they are. It counts as no move.
#pragma once

#include "tools/debug/DebugInGameDependedTool.h"

namespace game {

class DebugToolInGameSwapCellPosition : public DebugInGameDependedTool {
public:
    static void describe(Describe<DebugToolInGameSwapCellPosition>&);

protected:
    void onClickActivateButtonInternal() override;
    void onTouchUp(const Ref<CellPosition>& position) override;

private:
    Ref<CellPosition> firstCell_;
};

}
