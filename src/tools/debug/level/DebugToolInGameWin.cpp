/*
 * Sends "end won" or "end lost" when the activate button of the tool in question is pressed;
 * neither keeps state.
 */
#include "tools/debug/level/DebugToolInGameWin.h"

#include "tools/debug/ToolHand.h"

namespace game {

DESCRIBE(DebugToolInGameWin) { d.base<DebugInGameDependedTool>(); }
DESCRIBE(DebugToolInGameLose) { d.base<DebugInGameDependedTool>(); }

void DebugToolInGameWin::onClickActivateButtonInternal() { ToolHand::doActs("end won"); }
void DebugToolInGameLose::onClickActivateButtonInternal() { ToolHand::doActs("end lost"); }

}
