#include "benchmarks/WithPicture.h"
#include "core/registry/ComponentProvider.h"
#include "dialogue/running/DialogueManager.h"
#include "engine/scene/Scenes.h"

#include <benchmark/benchmark.h>

namespace game {

namespace {

// From the opening on, with a tap every 1.5 s. The island stands still behind it.
void framesOfATalk(benchmark::State& state) {
    Engine engine(withPicture());
    Scenes::load("Preloader"); // starts the services, and leads to the lobby
    for (int i = 0; i < 180; ++i) engine.step(1 / 60.0);
    DialogueManager::instance()->abortConversation(); // one that has begun by itself
    DialogueManager::displaySettings().subtitleSettings.continueButton =
        ContinueButtonMode::NotBeforeResponseMenu;
    DialogueManager::displaySettings().cameraSettings.defaultSequence = "None()";
    DialogueManager::startConversation("right_ones");
    double slowest = 0;
    int frame = 0;
    for (auto _ : state) {
        if (++frame % 90 == 0 && DialogueManager::conversationView())
            DialogueManager::conversationView()->onConversationContinue();
        auto begin = std::clock(); // of the processor, so that other programs don't count
        engine.step(1 / 60.0);
        slowest = std::max(slowest, double(std::clock() - begin) / CLOCKS_PER_SEC);
    }
    if (!DialogueManager::isConversationActive()) state.SkipWithError("it ended early");
    state.counters["slowest_ms"] = slowest * 1000;
    ComponentProvider::clear();
}
BENCHMARK(framesOfATalk)->Iterations(300)->Unit(benchmark::kMillisecond);

}

}
