// An event with 5 arguments to 50 observers.
#include "core/eventbus/GameEventManager.h"
#include "tests/support/TestEngine.h"

#include <benchmark/benchmark.h>

namespace game {

// Looks up one argument by name and converts it, so each call includes the work of a simple
// observer.
struct Listener : Scriptlet, virtual IGameEventObserver {
    void onNext(const std::string&, const std::shared_ptr<GameEventsArgs>& args) override {
        moves += args->getArg("moves").as<int>();
    }
    long moves = 0;
};

static void raiseEvent(benchmark::State& state) {
    TestEngine engine;
    auto bus = SceneNode::create("bus")->add<GameEventManager>();
    for (int i = 0; i < 50; i++)
        bus->subscribe(SceneNode::create("observer")->add<Listener>().get(), "WinScenario.win");
    // The observers are subscribed before this loop. A round makes one new object with five
    // arguments and hands it to notify(), so building the event counts as well as delivering it.
    for (auto _ : state) {
        auto args = std::make_shared<GameEventsArgs>();
        args->setArg("lvlTitle", "level_17");
        args->setArg("currentScore", 12500);
        args->setArg("moves", 12);
        args->setArg("difficulty", 0.75);
        args->setArg("isMainSeason", true);
        bus->notify("WinScenario.win", args);
    }
}
BENCHMARK(raiseEvent)->Unit(benchmark::kMicrosecond);

}
