/*
 * Passes one fixed "level" command to ToolHand per button press and keeps no state of its own.
 */
#include "tools/debug/level/DebugToolInGamePrevNextRestartLevel.h"

#include "tools/debug/ToolHand.h"

namespace game {

DESCRIBE(DebugToolInGamePrevNextRestartLevel) {
    using T = DebugToolInGamePrevNextRestartLevel;
    d.base<DebugInGameDependedTool>();
    // The strings are separate from the C++ names, so renaming a method here does not change the
    // name it is bound under.
    d.call("OnButtonNextLvlClick", &T::onButtonNextLvlClick);
    d.call("OnButtonPrevLvlClick", &T::onButtonPrevLvlClick);
    d.call("OnRestartButtonClick", &T::onRestartButtonClick);
}

void DebugToolInGamePrevNextRestartLevel::onButtonNextLvlClick() { ToolHand::doActs("level next"); }
void DebugToolInGamePrevNextRestartLevel::onButtonPrevLvlClick() { ToolHand::doActs("level previous"); }
void DebugToolInGamePrevNextRestartLevel::onRestartButtonClick() { ToolHand::doActs("level again"); }

}
