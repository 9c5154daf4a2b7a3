/*
 * Each button hands HardTaskManager two functions, the work and what follows it.
 */
#include "tools/spare/TestCrasher.h"

#include "core/steplets/HardTaskManager.h"
#include "engine/base/Error.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/ui/Gui.h"

namespace game {

DESCRIBE(TestCrasher) { d.base<Scriptlet>(); }

void TestCrasher::onGui() {
    // The shift divides by 1048576, so 5242880 is logged as 5; an unknown disk space is logged as
    // 0.
    if (Gui::button({10, 10, 100, 100}, "MWA-HA-HA"))
        HardTaskManager::runHardTask([] { Log::error(Text::toText(Device::diskSpace().value_or(0) >> 20)); },
                                     [] { Log::error("Test crash1"); });
    // The Error is logged inside the task, not thrown out of it.
    if (Gui::button({120, 10, 100, 100}, "No MWA-HA-HA"))
        HardTaskManager::runHardTask([] { Log::exception(Error("Test crash2")); },
                                     [] { Log::error("Task returned"); });
}

}
