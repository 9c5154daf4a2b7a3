/*
 * Keeps the clocks and the speed of game time. advance() moves the clocks by one frame;
 * takeFixedStep() then lets the fixed clock catch up by one step per call, until it gives false.
 * Tokens from hold() change the speed for as long as they live.
 */
#include "engine/scene/Time.h"

namespace engine {

namespace {

struct Clocks {
    std::atomic<double> now = 0, delta = 0, unscaled = 0, unscaledDelta = 0, real = 0, fixedNow = 0,
                        fixedUnscaled = 0;
    std::atomic<long> frame = 0;
} clocks;

struct Speed {
    double base = 1;
    std::list<double> factors;
};
std::shared_ptr<Speed> speed =
    std::make_shared<Speed>(); // shared with the tokens, which may outlive an engine
int frameRate = 0;

}

double Time::now() { return clocks.now; }
double Time::delta() { return clocks.delta; }
double Time::unscaled() { return clocks.unscaled; }
double Time::unscaledDelta() { return clocks.unscaledDelta; }
double Time::real() { return clocks.real; }
double Time::fixedNow() { return clocks.fixedNow; }
double Time::fixedUnscaled() { return clocks.fixedUnscaled; }
long Time::frame() { return clocks.frame; }

double Time::scale() {
    // With base 1 and 0 and 2 held this is 0; once the 0 is let go, 2.
    return std::accumulate(speed->factors.begin(), speed->factors.end(), speed->base, std::multiplies<>());
}
void Time::setScale(double base) { speed->base = std::clamp(base, 0.0, 100.0); }

Lock Time::hold(double factor) {
    auto held = speed->factors.insert(speed->factors.end(), std::max(factor, 0.0));
    // List iterators survive the removal of others, so tokens may go in any order.
    return Lock([held, owner = speed] { owner->factors.erase(held); });
}

int Time::targetFrameRate() { return frameRate; }
void Time::setTargetFrameRate(int rate) { frameRate = rate; }

void Time::reset() {
    for (auto* clock : {&clocks.now, &clocks.delta, &clocks.unscaled, &clocks.unscaledDelta, &clocks.real,
                        &clocks.fixedNow, &clocks.fixedUnscaled})
        *clock = 0;
    clocks.frame = 0;
    // A new object instead of a cleared one: older tokens still erase from the list they own.
    speed = std::make_shared<Speed>();
    frameRate = 0;
}

void Time::advance(double dt) {
    clocks.delta = dt * scale();
    clocks.unscaledDelta = dt;
    clocks.now = clocks.now + clocks.delta;
    clocks.unscaled = clocks.unscaled + dt;
    clocks.real = clocks.real + dt;
    ++clocks.frame;
}

void Time::advanceAway(double seconds) { clocks.real = clocks.real + seconds; }

bool Time::takeFixedStep() {
    // At game time 0.05 this allows steps to 0.02 and 0.04; the remaining 0.01 waits for later
    // frames. The small margin keeps rounding from delaying a step.
    if (clocks.fixedNow + fixedStep > clocks.now + 1e-9) return false;
    clocks.fixedNow = clocks.fixedNow + fixedStep;
    clocks.fixedUnscaled = clocks.unscaled.load();
    return true;
}

}
