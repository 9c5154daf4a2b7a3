/*
 * Gives times in seconds. now() follows the clock set by setClock(), or the steady clock without
 * one; sinceLaunch() and processorTime() ask the system directly, so they go on while a set clock
 * stands still.
 */
#include "engine/base/Stopwatch.h"

#include "engine/base/Files.h"
#include "engine/base/Text.h"

#include <unistd.h>

namespace engine {

namespace {

std::atomic<double (*)()> clock;

double secondsOf(clockid_t clock) {
    timespec time{};
    clock_gettime(clock, &time);
    return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

// Of the program, by the system's clock of processes.
double launch() {
    std::string stat = Files::read("/proc/self/stat").value_or("");
    auto fields = Text::split(stat.substr(stat.rfind(')') + 1), " "); // the name before it may hold anything
    // The text behind the bracket begins with a blank, so piece 0 is empty, piece 1 is the state
    // and piece 20 is the start time.
    constexpr size_t start = 20;                                      // in ticks since the machine started
    if (fields.size() <= start) return 0;
    return Text::parse<double>(fields[start]).value_or(0) / double(sysconf(_SC_CLK_TCK));
}

}

void Stopwatch::setClock(double (*newClock)()) { clock = newClock; }

double Stopwatch::now() {
    // Loaded once, so that a change from another thread can't come between test and call.
    if (auto given = clock.load()) return given();
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

double Stopwatch::sinceLaunch() { return secondsOf(CLOCK_BOOTTIME) - launch(); }

double Stopwatch::processorTime() { return secondsOf(CLOCK_THREAD_CPUTIME_ID); }

}
