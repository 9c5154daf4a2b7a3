// Frames with 10,000 routines that wait.
#include "core/steplets/StepletRunner.h"
#include "tests/support/TestEngine.h"

#include <benchmark/benchmark.h>

namespace game {

// Never lets its routine go on, so the number of waiting routines stays the same.
struct Quiet {
    bool keepWaiting() { return true; }
};

// Taken by value, so that the coroutine keeps its own copy while it is suspended.
static Steplet wait(Value what) { co_yield what; }
static Steplet waitForCondition(Quiet quiet) { co_yield quiet; }

// The routines start before the timing. At 0.01 seconds a step, a wait of 1e9 seconds would take
// 1e11 frames, so none ends during the measurement.
static void frame(benchmark::State& state, const std::function<Steplet()>& make) {
    TestEngine engine;
    for (int i = 0; i < 10000; i++) StepletRunner::instance()->runSteplet(make());
    for (auto _ : state) engine.step(0.01);
}

static void waitForSeconds(benchmark::State& state) {
    frame(state, [] { return wait(Seconds{1e9}); });
}
static void waitForRealSeconds(benchmark::State& state) {
    frame(state, [] { return wait(RealSeconds{1e9}); });
}
static void waitForConditions(benchmark::State& state) {
    frame(state, [] { return waitForCondition({}); });
}
BENCHMARK(waitForSeconds)->Unit(benchmark::kMicrosecond);
BENCHMARK(waitForRealSeconds)->Unit(benchmark::kMicrosecond);
BENCHMARK(waitForConditions)->Unit(benchmark::kMicrosecond);

}
