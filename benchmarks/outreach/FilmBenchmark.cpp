// The captain's paper theatre, over the island.
#include "benchmarks/MainThreadClock.h"
#include "benchmarks/WithPicture.h"
#include "core/acts/Act.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/Workers.h"
#include "engine/scene/Scenes.h"
#include "goods/adverts/AdvertisementManager.h"
#include "outreach/adverts/FilmWindow.h"
#include "tests/support/QuietStory.h"

#include <benchmark/benchmark.h>
#include <unistd.h>

namespace game {

namespace {

// Measures how smoothly a film opens over the island. Each iteration lets the game rest, asks for
// a rewarded film, times the frames of the next second and closes the window again. Nine
// iterations go round three slots, so each film gets three tries and keeps the best of its slowest
// frames.
constexpr double frame = 1 / 60.0;

// The slowest frame from the tap until the curtain is open; each film at its best.
void openFilm(benchmark::State& state) {
    constexpr int films = 3;
    // One second is the starting value, so a film that never does better is shown as 1000 ms.
    std::vector<double> best(films, 1);
    Engine engine(withPicture());
    Act::of({"won", "40"})->begin();
    Scenes::load("Preloader");
    for (int i = 0; i < 150; ++i) hearFirstTalk(), engine.step(frame);
    Workers::start(2);
    Act::of({"films", "on"})->begin();
    // Steps through that many seconds of game time and returns the longest frame; pass(frame) is a
    // single step.
    auto pass = [&](double seconds) {
        double slowest = 0;
        for (double end = seconds; end > 0; end -= frame) {
            double before = mainThreadSeconds();
            engine.step(frame);
            slowest = std::max(slowest, mainThreadSeconds() - before);
        }
        return slowest;
    };
    int film = 0;
    for (auto _ : state) {
        state.PauseTiming();
        // The sleeps give the workers at least 0.6 seconds of real time to finish what they began.
        for (int i = 0; i < 60; ++i) {
            pass(frame);
            usleep(10'000);
        }
        state.ResumeTiming();
        D::i<AdvertisementManager>()->showRewarded("QuestLog", {}, false);
        // Iterations 0, 3 and 6 share the first slot, which fits only while the films come in
        // turn.
        double& slowest = best[size_t(film++ % films)];
        slowest = std::min(slowest, pass(1));
        state.PauseTiming();
        if (auto window = Scenes::find<FilmWindow>()) window->close();
        pass(2);
        state.ResumeTiming();
    }
    state.counters["slowest_ms"] = std::ranges::max(best) * 1000;
    state.counters["others_ms"] = std::ranges::min(best) * 1000;
    ComponentProvider::clear();
}
BENCHMARK(openFilm)->Iterations(9)->Unit(benchmark::kMillisecond);

}

}
