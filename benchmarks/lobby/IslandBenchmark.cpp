/*
 * Measures the island scene: how long it takes to open, how long a route over it takes to find,
 * and how its frames run with walkers, fingers or a moving camera. Each benchmark builds its own
 * engine and runs start and then open; those that measure frames also restore the objects first.
 * In these the benchmark's time is the mean of a whole iteration, while slowest_ms covers
 * engine.step alone. The services live in a registry shared by the process, so each benchmark
 * clears it at its end.
 */
#include "benchmarks/WithPicture.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "dialogue/running/DialogueManager.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/scene/Scenes.h"
#include "lobby/camera/CameraController.h"
#include "lobby/life/IsoIdleManager.h"
#include "lobby/light/FXController.h"
#include "lobby/objects/IsoFieldController.h"
#include "quests/triggers/ConversationQueue.h"

#include <benchmark/benchmark.h>

namespace game {

namespace {

// By way of the scene that starts the game's services.
void start(Engine& engine) {
    Device::facts().memoryMb = 4096;
    Scenes::load("Preloader");
    for (int i = 0; i < 90; ++i) engine.step(1 / 60.0);
}

// Steps the engine until the scene is loaded and its field is initialized. The load is asked
// first, so the field is looked up only once the scene is there.
Ref<IsoFieldController> open(Engine& engine) {
    SceneLoad load = Scenes::load("Lobby");
    while (!load.done() || !Scenes::find<IsoFieldController>()->isInitialized()) engine.step(1 / 60.0);
    return Scenes::find<IsoFieldController>();
}

// Until the player can touch it.
void openIsland(benchmark::State& state) {
    Engine engine(withPicture());
    start(engine);
    for (auto _ : state) open(engine);
    ComponentProvider::clear();
}
BENCHMARK(openIsland)->Iterations(10)->Unit(benchmark::kMillisecond);

void routeAcrossTheIsland(benchmark::State& state) {
    Engine engine(withPicture());
    start(engine);
    auto field = open(engine);
    auto walker = SceneNode::create("Walker")->add<IsoObject>();
    size_t tiles = 0;
    for (auto _ : state) tiles += field->routeBuilder().buildRoute(*walker, {2, 15}, TileLight{18, 4}).size();
    // A search that finds nothing may end early, and its time would tell nothing about a real
    // route.
    if (tiles == 0) state.SkipWithError("there is no way");
    ComponentProvider::clear();
}
BENCHMARK(routeAcrossTheIsland)->Unit(benchmark::kMicrosecond);

// Puts each static object into the last state of its list: with four states that is index 3. A
// second of frames runs before the change and a third of a second after it, so that neither falls
// into the measurement.
void restore(Engine& engine, IsoFieldController& field) {
    for (int i = 0; i < 60; ++i) engine.step(1 / 60.0);
    for (auto& [name, object] : field.objects())
        if (auto thing = object.as<AbstractIsoStaticObject>())
            thing->setStateByInd(int(thing->stateList().size()) - 1, true);
    for (int i = 0; i < 20; ++i) engine.step(1 / 60.0);
}

// Goes to and fro between two tiles.
class Walker {
public:
    // The handler keeps the address of this Walker, so it must not be copied or moved while the
    // person can still complete an action. The array in framesOfLife builds each one in its place.
    Walker(const Ref<IsoFieldController>& field, const std::string& name, TileLight from, TileLight to)
        : person_(field->getIsoFieldObjectByName(name).as<IsoAlive>()), next_(to), after_(from) {
        person_->enableCharacter(from.x, from.y, 0, {});
        person_->actionComplete.add([this] { isThere_ = true; });
    }

    void goOn() {
        // True at the very start and after a completed move. The exchange clears it, so one
        // arrival gives one new move and calls on the way do nothing.
        if (!std::exchange(isThere_, false)) return;
        person_->doActionMove(next_.x, next_.y, "", 0, 180);
        // The captain first goes to {10, 6}, then back to {6, 11}, and so on.
        std::swap(next_, after_);
    }

private:
    Ref<IsoAlive> person_;
    TileLight next_, after_;
    bool isThere_ = true;
};

// The argument of framesOfLife. Undrawn is the day once more without a display, so its difference
// to Day is the cost of drawing.
enum Hour { Day, Dusk, Night, Undrawn };

// Four people walk over the restored island.
void framesOfLife(benchmark::State& state) {
    Options options = withPicture();
    if (state.range(0) == Undrawn) options.display = Display::None;
    Engine engine(options);
    start(engine);
    auto field = open(engine);
    restore(engine, *field);
    DialogueManager::instance()->abortConversation();
    Scenes::find<ConversationQueue>()->setEnabled(false);
    Scenes::findByName("Fogs")->setActive(false);
    Scenes::find<IsoIdleManager>()->setEnabled(false);
    Walker walkers[] = {{field, "captain", {6, 11}, {10, 6}},
                        {field, "ilka", {9, 14}, {5, 14}},
                        {field, "panda", {6, 8}, {9, 3}},
                        {field, "nora", {5, 16}, {9, 16}}};
    auto light = Scenes::find<FXController>();
    if (state.range(0) == Night) light->setNight(0);
    // This gives 25, the seconds of game time that the 1500 measured iterations last. Change it
    // together with Iterations below.
    if (state.range(0) == Dusk) light->setNight(1500 / 60.0);
    auto walk = [&] {
        for (auto& walker : walkers) walker.goOn();
    };
    // Two seconds go by unmeasured, so that the first moves of all four are already under way.
    for (int i = 0; i < 120; ++i) walk(), engine.step(1 / 60.0);
    double slowest = 0;
    for (auto _ : state) {
        walk();
        auto begin = std::clock(); // of the processor, so that other programs don't count
        engine.step(1 / 60.0);
        slowest = std::max(slowest, double(std::clock() - begin) / CLOCKS_PER_SEC);
    }
    state.counters["slowest_ms"] = slowest * 1000;
    ComponentProvider::clear();
}
BENCHMARK(framesOfLife)
    ->Arg(Day)
    ->Arg(Dusk)
    ->Arg(Night)
    ->Arg(Undrawn)
    ->Iterations(1500)
    ->Unit(benchmark::kMillisecond);

enum Hand { Rests, Drags, Pinches };

// The whole island, restored. The slowest frame tells whether it moves smoothly.
void framesOfTheIsland(benchmark::State& state) {
    Engine engine(withPicture());
    start(engine);
    auto field = open(engine);
    restore(engine, *field);
    // Finger 0 stays down for the whole run. In a pinch it rests at {400, 360} and only finger 1
    // moves.
    if (state.range(0) != Rests) Input::simulate().press({400, 360}, 0);
    if (state.range(0) == Pinches) Input::simulate().press({800, 360}, 1);
    double slowest = 0, time = 0;
    for (auto _ : state) {
        time += 1 / 60.0;
        // The two sines run at different speeds, so the finger keeps changing its direction. A
        // drag stays within 340 to 940 across and 210 to 510 down; a pinch halves the way, so
        // finger 1 stays within 750 to 1050 across.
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

enum Islands { Glide, Whole };

// The view glides from one island to the other and back, or shows both from as far off as the player may go.
void framesOfBothIslands(benchmark::State& state) {
    Engine engine(withPicture());
    start(engine);
    auto field = open(engine);
    restore(engine, *field);
    DialogueManager::instance()->abortConversation();
    Scenes::find<ConversationQueue>()->setEnabled(false);
    Scenes::findByName("Fogs")->setActive(false);
    auto camera = Scenes::find<CameraController>();
    if (state.range(0) == Whole) {
        // The zoom and its 60 frames come before the loop, so the measured frames show a view that
        // no longer changes.
        camera->tryFocusAndZoomSmooth({2, 8.2f}, {100, true}, {.offset = Vec2(), .time = 0});
        for (int i = 0; i < 60; ++i) engine.step(1 / 60.0);
    }
    double slowest = 0;
    const char* next = "door_table";
    for (auto _ : state) {
        // A new glide starts only when the last one has ended. The request counts in the mean time
        // but not in slowest_ms.
        if (state.range(0) == Glide && !camera->isBusy()) {
            camera->tryFocusOnObjectSmooth(field->getIsoFieldObjectByName(next)->focusTransform());
            // The variable is a plain pointer: without string_view, == would compare addresses
            // instead of letters.
            next = std::string_view(next) == "tower" ? "door_table" : "tower";
        }
        auto begin = std::clock(); // of the processor, so that other programs don't count
        engine.step(1 / 60.0);
        slowest = std::max(slowest, double(std::clock() - begin) / CLOCKS_PER_SEC);
    }
    state.counters["slowest_ms"] = slowest * 1000;
    ComponentProvider::clear();
}
BENCHMARK(framesOfBothIslands)->Arg(Glide)->Arg(Whole)->Iterations(600)->Unit(benchmark::kMillisecond);

}

}
