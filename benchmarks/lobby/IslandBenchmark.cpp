#include "benchmarks/WithPicture.h"
#include "core/registry/ComponentProvider.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/scene/Scenes.h"
#include "lobby/world/objects/IsoFieldController.h"

#include <benchmark/benchmark.h>

namespace game {

namespace {

Ref<IsoFieldController> open(Engine& engine) {
    SceneLoad load = Scenes::load("Lobby");
    while (!load.done() || !Scenes::find<IsoFieldController>()->isInitialized()) engine.step(1 / 60.0);
    return Scenes::find<IsoFieldController>();
}

// Until the player can touch it.
void openIsland(benchmark::State& state) {
    Engine engine(withPicture());
    for (auto _ : state) open(engine);
    ComponentProvider::clear();
}
BENCHMARK(openIsland)->Iterations(10)->Unit(benchmark::kMillisecond);

void routeAcrossTheIsland(benchmark::State& state) {
    Engine engine(withPicture());
    auto field = open(engine);
    auto walker = SceneNode::create("Walker")->add<IsoObject>();
    size_t tiles = 0;
    for (auto _ : state) tiles += field->routeBuilder().buildRoute(*walker, {2, 15}, TileLight{18, 4}).size();
    if (tiles == 0) state.SkipWithError("there is no way");
    ComponentProvider::clear();
}
BENCHMARK(routeAcrossTheIsland)->Unit(benchmark::kMicrosecond);

enum Hand { Rests, Drags, Pinches };

// The whole island, restored. The slowest frame tells whether it moves smoothly.
void framesOfTheIsland(benchmark::State& state) {
    Engine engine(withPicture());
    Device::facts().memoryMb = 4096;
    auto field = open(engine);
    for (int i = 0; i < 60; ++i) engine.step(1 / 60.0);
    for (auto& [name, object] : field->objects())
        if (auto thing = object.as<AbstractIsoStaticObject>())
            thing->setStateByInd(int(thing->stateList().size()) - 1, true);
    for (int i = 0; i < 20; ++i) engine.step(1 / 60.0);
    if (state.range(0) != Rests) Input::simulate().press({400, 360}, 0);
    if (state.range(0) == Pinches) Input::simulate().press({800, 360}, 1);
    double slowest = 0, time = 0;
    for (auto _ : state) {
        time += 1 / 60.0;
        Vec2 way(300 * float(std::sin(time * 2)), 150 * float(std::sin(time * 3)));
        if (state.range(0) == Drags) Input::simulate().drag(Vec2(640, 360) + way, 0);
        if (state.range(0) == Pinches) Input::simulate().drag(Vec2(900, 360) + way / 2, 1);
        auto begin = std::clock(); // of the processor, so that other programs don't count
        engine.step(1 / 60.0);
        slowest = std::max(slowest, double(std::clock() - begin) / CLOCKS_PER_SEC);
    }
    state.counters["slowest_ms"] = slowest * 1000;
    ComponentProvider::clear();
}
BENCHMARK(framesOfTheIsland)
    ->Arg(Rests)
    ->Arg(Drags)
    ->Arg(Pinches)
    ->Iterations(600)
    ->Unit(benchmark::kMillisecond);

}

}
