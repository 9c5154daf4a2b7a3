// How fast the game runs, and how smoothly.
#include "core/acts/Act.h"
#include "engine/base/Describe.h"
#include "engine/base/Error.h"
#include "engine/base/Text.h"
#include "tools/debug/time/FPSDebugSetter.h"
#include "tools/debug/time/GameSpeed.h"

namespace game {

namespace {

class SpeedAct : public Act {
public:
    SpeedAct()
        : Act("speed", "of the game: 2 is twice as fast, 0 stands still; windows hold it all the same") {
        takes("factor", factor_);
    }
    void begin() override {
        // Both ends are allowed: 0 and GameSpeed::fastest pass. What lies outside is refused, not
        // clamped, so the speed set before stays as it was.
        if (factor_ < 0 || factor_ > GameSpeed::fastest)
            throw Error(Text::format("the speed goes from 0 to {0}", GameSpeed::fastest));
        GameSpeed::set(float(factor_));
    }
    static void describe(Describe<SpeedAct>&);

private:
    // Lies within the range that begin() accepts.
    double factor_ = 1;
};

class RateAct : public Act {
public:
    RateAct() : Act("rate", "how many frames a second the game draws in a window, from now on") {
        takes("frames", rate_);
    }
    void begin() override {
        if (rate_ < 1) throw Error("the game draws 1 frame a second at least");
        FPSDebugSetter::setRate(rate_);
    }
    static void describe(Describe<RateAct>&);

private:
    // Below the least rate, so begin() refuses it unless a value of 1 or more has come in.
    int rate_ = 0;
};

DESCRIBE(SpeedAct) { d.base<Act>().creates<Act>(); }
DESCRIBE(RateAct) { d.base<Act>().creates<Act>(); }

}

}
