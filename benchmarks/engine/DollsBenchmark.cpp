#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Skeleton.h"

#include <benchmark/benchmark.h>
#include <filesystem>

namespace engine {

namespace {

// People who walk over the island, one of them talking, drawn without a graphics card at 1280 x 720. What a frame takes
// without them is to be taken off.
void threeDolls(benchmark::State& state) {
    Options options = Options::test();
    options.display = Display::Picture;
    options.content = std::filesystem::canonical("/proc/self/exe").replace_filename("content");
    Engine engine(options);
    Ref<Camera> camera = SceneNode::create("Camera")->add<Camera>();
    camera->node()->setPosition({0, 0, -10});
    camera->size = 3.6f;
    std::vector<Ref<SceneNode>> people;
    for (const char* name : {"people/captain", "people/ilka", "people/panda"}) {
        if (int(people.size()) == state.range(0)) break;
        people.push_back(instantiate(Assets::load<SceneNode>(name)));
        people.back()->setPosition({float(people.size()) * 2 - 4, 0, 0});
        people.back()->get<Skeletal>()->set(0, "walk", true);
    }
    if (!people.empty()) people[0]->get<Skeletal>()->set(1, "talk", true);
    for (int i = 0; i < 60; ++i) engine.step(1 / 60.0);
    for (auto _ : state) {
        for (auto& one : people) one->translate({0.002f, 0.001f, 0});
        engine.step(1 / 60.0);
    }
}
BENCHMARK(threeDolls)->Arg(0)->Arg(3)->Iterations(1000)->Unit(benchmark::kMillisecond);

}

}
