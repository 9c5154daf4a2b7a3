/*
 * Times the windows of the voyage event and the dragging of its chart within the running game. The
 * setup starts the game, activates the event and moves it to the middle of its course, then closes
 * the popups that come up. One benchmark opens each window by name, the other moves the chart
 * through a fixed path and keeps the best time for each frame. Both clear the registered
 * components before the engine goes.
 */
#include "benchmarks/Frames.h"
#include "benchmarks/MainThreadClock.h"
#include "benchmarks/WithPicture.h"
#include "core/acts/Act.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "dialogue/running/DialogueManager.h"
#include "engine/device/Device.h"
#include "engine/scene/Scenes.h"
#include "live/events/battlepass/RuxaBattlePassEventMainPopup.h"
#include "live/events/framework/SinglePlayerEventManager.h"
#include "tests/support/QuietStory.h"
#include "ui/popups/PopupManager.h"

#include <benchmark/benchmark.h>

namespace game {

namespace {

// On the island, in the middle of the voyage.
Ref<BattlePassEvent> sail(Engine& engine) {
    Device::facts().memoryMb = 4096;
    Act::of({"won", "32"})->begin();
    Scenes::load("Preloader");
    // Waits until the event is registered, in steps of half a second and for 30 seconds at most.
    for (int i = 0; i < 60 && !D::i<BattlePassEvent>(); ++i) passSeconds(engine, 0.5);
    passSeconds(engine, 3);
    if (DialogueManager::isConversationActive()) Act::of({"press", "Skip"})->begin();
    auto voyage = D::i<BattlePassEvent>();
    // Given an end 20 days ahead, so it can't run out during the benchmark. Accepting it and
    // setting the progress come after it is active.
    D::i<SinglePlayerEventManager>()->debugActivateEvent(voyage,
                                                         DateTimeProvider::now() + std::chrono::days(20));
    voyage->acceptEvent();
    voyage->setTutorialShowedValue(BattlePassEvent::tutorName, true);
    voyage->debugSetProgress(70);
    // Several rounds, because closing one popup may let the next one appear.
    for (int i = 0; i < 6; ++i) {
        passSeconds(engine, 1);
        PopupManager::instance()->closeActivePopup();
    }
    passSeconds(engine, 1);
    return voyage;
}

// From the order to the first picture with the window in it.
void openVoyage(benchmark::State& state) {
    Engine engine(withPicture());
    auto voyage = sail(engine);
    // Seven names, to match the range 0 to 6 with which the benchmark is registered. A change to
    // the list has to be made there too.
    const std::string names[] = {
        voyage->mainPopupName,      voyage->startEventPopupName,      voyage->winEventPopupName,
        voyage->loseEventPopupName, "BattlePass/BattlePassBuyTicket", "BattlePass/BattlePassPointsInfo",
        "BattlePassNewAvatar"};
    auto& name = names[state.range(0)];
    state.SetLabel(name);
    for (auto _ : state) {
        voyage->openEventPopup(name);
        do engine.step(frame);
        while (!PopupManager::instance()->activePopup());
        engine.step(frame);
        // Only the opening counts. The window gets a second to settle and another to close, so
        // each iteration starts without it.
        state.PauseTiming();
        passSeconds(engine, 1);
        PopupManager::instance()->activePopup()->closePopup();
        passSeconds(engine, 1);
        state.ResumeTiming();
    }
    ComponentProvider::clear();
}
BENCHMARK(openVoyage)->DenseRange(0, 6)->Iterations(5)->Unit(benchmark::kMillisecond);

// The chart runs from one end to the other and back; each frame at its best of three runs.
void dragChart(benchmark::State& state) {
    constexpr int frames = 240;
    std::vector<double> best(frames, 1);
    Engine engine(withPicture());
    sail(engine)->openMainPopup();
    passSeconds(engine, 2);
    auto chart = Scenes::find<RuxaBattlePassEventMainPopup>();
    for (auto _ : state)
        for (int i = 0; i < frames; ++i) {
            // Runs from 0 up to 2, and the second half is mirrored below: frame 60 gives 0.5,
            // frame 120 gives 1, and frame 180 gives 0.5 again.
            float share = float(i) / (frames / 2);
            chart->focusUpdateController->updateFocus({share < 1 ? share : 2 - share, 1}, 0);
            // Taken after the focus is set, so the time covers the engine's frame and not the call
            // that moves the chart.
            double before = mainThreadSeconds();
            engine.step(frame);
            best[size_t(i)] = std::min(best[size_t(i)], mainThreadSeconds() - before);
        }
    // The slowest frame after each has been cut to its best run, so a single disturbance doesn't
    // show.
    state.counters["slowest_ms"] = std::ranges::max(best) * 1000;
    ComponentProvider::clear();
}
BENCHMARK(dragChart)->Iterations(3)->Unit(benchmark::kMillisecond);

}

}
