#include "tools/runs/FirstError.h"

#include <benchmark/benchmark.h>

// What logs an error measures something else than the game.
int main(int count, char** words) {
    game::FirstError error;
    benchmark::Initialize(&count, words);
    if (benchmark::ReportUnrecognizedArguments(count, words)) return 1;
    benchmark::RunSpecifiedBenchmarks();
    if (error.text().empty()) return 0;
    std::fprintf(stderr, "These figures count for nothing: %s\n", error.text().c_str());
    return 1;
}
