#include "engine/base/Describe.h"
#include "tools/runs/RunAct.h"
#include "tools/runs/devices/DeviceLives.h"

namespace game {

namespace {

class DevicesAct : public RunAct {
public:
    DevicesAct()
        : RunAct("devices", "so many players with several devices, some weeks of each: see docs/tuning.md",
                 "--devices") {
        takes("N", count_);
    }
    bool run(const RunArguments& arguments) override { return DeviceLives(arguments, count_).live(); }
    static void describe(Describe<DevicesAct>&);

private:
    int count_ = 0;
};

DESCRIBE(DevicesAct) { d.base<Act>().creates<Act>(); }

}

}
