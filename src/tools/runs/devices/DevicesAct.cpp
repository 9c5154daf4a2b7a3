#include "engine/base/Describe.h"
#include "tools/runs/RunAct.h"
#include "tools/runs/devices/LongLives.h"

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

class YearsAct : public RunAct {
public:
    YearsAct()
        : RunAct("years", "so many players who come every few days, a year of each: see docs/tuning.md",
                 "--years") {
        takes("N", count_);
    }
    bool run(const RunArguments& arguments) override { return LongLives(arguments, count_).live(); }
    static void describe(Describe<YearsAct>&);

private:
    int count_ = 0;
};

DESCRIBE(DevicesAct) { d.base<Act>().creates<Act>(); }
DESCRIBE(YearsAct) { d.base<Act>().creates<Act>(); }

}

}
