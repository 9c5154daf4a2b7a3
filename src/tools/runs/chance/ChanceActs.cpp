#include "engine/base/Describe.h"
#include "tools/runs/RunAct.h"
#include "tools/runs/chance/ChanceLives.h"

namespace game {

namespace {

class ChanceAct : public RunAct {
public:
    ChanceAct()
        : RunAct("chance",
                 "so many phones that a child gets hold of, and then a sensible player: see docs/tuning.md",
                 "--chance") {
        takes("N", count_);
    }
    bool run(const RunArguments& arguments) override { return ChanceLives(arguments, count_).live(); }
    static void describe(Describe<ChanceAct>&);

private:
    int count_ = 0;
};

DESCRIBE(ChanceAct) { d.base<Act>().creates<Act>(); }

}

}
