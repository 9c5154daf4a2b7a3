/*
 * The option --latency, which gives the simulated answers of servers a random delay within a span
 * of seconds. The span is read and checked once; after that WebDelay asks the function set here
 * for each value.
 */
#include "core/acts/Act.h"
#include "engine/base/Describe.h"
#include "engine/base/Error.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "tools/runs/WebDelay.h"

namespace game {

namespace {

class LatencyAct : public Act {
public:
    LatencyAct()
        : Act("latency",
              "without a window: how long each answer of a server takes in the game's time, such as 0.1-20 "
              "seconds, however "
              "long the machine needs",
              "--latency") {
        takes("seconds", span_);
    }
    void begin() override {
        auto ends = Text::split(span_, "-");
        // "0.1-20" gives 0.1 and 20. A single "3" is both first and last part, so the delay is
        // constant. What can't be read becomes -1 and is refused below.
        double least = Text::parse<double>(ends.front()).value_or(-1),
               most = Text::parse<double>(ends.back()).value_or(-1);
        if (ends.size() > 2 || least < 0 || most < least) throw Error("0.1-20 is a latency, not " + span_);
        // The generator starts from the same 1 in every run and lives on inside the function,
        // hence mutable. A chance of 0.5 between 0.1 and 20 gives 10.05 seconds.
        WebDelay::set(
            [=, chance = Random(1)]() mutable { return least + (most - least) * double(chance.value()); });
    }
    static void describe(Describe<LatencyAct>&);

private:
    std::string span_;
};

DESCRIBE(LatencyAct) { d.base<Act>().creates<Act>(); }

}

}
