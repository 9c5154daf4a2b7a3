// Win and lose the level at once. A second press of the first skips the show.
#pragma once

#include "tools/debug/DebugInGameDependedTool.h"

namespace game {

class DebugToolInGameWin : public DebugInGameDependedTool {
public:
    static void describe(Describe<DebugToolInGameWin>&);

protected:
    void onClickActivateButtonInternal() override;
};

class DebugToolInGameLose : public DebugInGameDependedTool {
public:
    static void describe(Describe<DebugToolInGameLose>&);

protected:
    void onClickActivateButtonInternal() override;
};

}
