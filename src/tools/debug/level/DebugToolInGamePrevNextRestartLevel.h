// Leads to the level before or after this one, or begins it anew.
#pragma once

#include "tools/debug/DebugInGameDependedTool.h"

namespace game {

class DebugToolInGamePrevNextRestartLevel : public DebugInGameDependedTool {
public:
    void onButtonNextLvlClick();
    void onButtonPrevLvlClick();
    void onRestartButtonClick();
    static void describe(Describe<DebugToolInGamePrevNextRestartLevel>&);
};

}
