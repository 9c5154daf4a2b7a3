#include "engine/base/Stopwatch.h"

namespace engine {

namespace {

std::atomic<double (*)()> clock;

}

void Stopwatch::setClock(double (*newClock)()) { clock = newClock; }

double Stopwatch::now() {
    if (auto given = clock.load()) return given();
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

}
