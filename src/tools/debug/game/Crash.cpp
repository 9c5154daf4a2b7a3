/*
 * Kills the game as a tool action, and logs the command first because a kill leaves no later
 * chance.
 */
#include "tools/debug/game/Crash.h"

#include "engine/device/Device.h"
#include "tools/debug/ToolHand.h"

namespace game {

DESCRIBE(Crash) {
    d.base<BaseDebugTool>();
    d.call("CrashGame", &Crash::crashGame);
}

void Crash::crashGameAction() {
    ToolHand::tell(*this, "CrashGame");
    Device::kill();
    completeAction(); // this build refuses it
}

}
