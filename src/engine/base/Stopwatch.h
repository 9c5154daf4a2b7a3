// Live real time, for budgets inside a frame. While the engine is stepped it goes by the engine's clock,
// which stands still within a frame: so a budget never ends at a different point in the next run.
#pragma once

namespace engine {

class Stopwatch {
public:
    Stopwatch() : start_(now()) {}

    double seconds() const { return now() - start_; }
    void restart() { start_ = now(); }

    static double sinceLaunch(); // of the program, always in the machine's time: for the log

    static double processorTime(); // of this thread alone, in seconds

    // For the engine: the clock in seconds; none: the machine's.
    static void setClock(double (*clock)());

private:
    static double now();

    double start_;
};

}
