#include "tools/debug/game/Crash.h"

#include "engine/device/Device.h"

namespace game {

DESCRIBE(Crash) {
    d.base<BaseDebugTool>();
    d.call("CrashGame", &Crash::crashGame);
}

void Crash::crashGameAction() {
    Device::kill();
    completeAction(); // this build refuses it
}

}
