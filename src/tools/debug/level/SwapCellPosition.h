// Lets two blocks change places, as a tool of a quick menu: it ends with the second touch.
#pragma once

#include "level/board/CellPosition.h"
#include "tools/debug/BaseDebugTool.h"

namespace game {

class SwapCellPosition : public BaseDebugTool {
public:
    void toolAction() override;
    void onDestroy() override { hearTouches(false); }
    static void describe(Describe<SwapCellPosition>&);

private:
    void hearTouches(bool on);
    void onTouchDown(const Ref<CellPosition>& position);

    Ref<CellPosition> firstCell_;
};

}
