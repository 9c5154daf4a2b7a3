// The clocks of the running engine, in seconds. They change only between frames and may be read from any thread.
#pragma once

#include "engine/base/Lock.h"

namespace engine {

class Time {
public:
    static double now(), delta();              // game time: stands still at scale 0
    static double unscaled(), unscaledDelta(); // stands still in the background
    static double real();                      // since the start, background included
    static double fixedNow(), fixedUnscaled(); // at the last fixed step
    static long frame();                       // the first is 1

    static constexpr double fixedStep = 0.02;

    // How fast game time runs: the base (0 to 100) times all that is held.
    static double scale();
    static void setScale(double base);
    // Multiplies the scale as long as the token lives, so that a popup (0) and a speed-up (2) never undo each other.
    [[nodiscard]] static Lock hold(double factor);

    static int targetFrameRate(); // below 1: none set
    static void setTargetFrameRate(int rate);

private:
    friend class Engine;
    static void reset();
    static void advance(double dt);
    static void advanceAway(double seconds); // the program was in the background
    static bool takeFixedStep();             // true for each one that is due
};

}
