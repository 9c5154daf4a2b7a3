/*
 * Times the copying and destroying of node trees and the search for components. The copies come
 * from one template of linked nodes, built as a blueprint and destroyed explicitly when a
 * benchmark ends. The searches look for a type that occurs once, on a node with other components
 * or in a scene full of copies.
 */
#include "engine/scene/Scenes.h"
#include "tests/support/TestEngine.h"

#include <benchmark/benchmark.h>

namespace engine {

namespace {

class Part : public Scriptlet {
public:
    Ref<SceneNode> target;
    Ref<Part> next;
    std::string text;
    float weight = 1;
    static void describe(Describe<Part>&);
};
// Names the fields for the engine's type description. A field added to the class has to be listed
// here too if it is to be part of that.
DESCRIBE(Part) {
    d.base<Scriptlet>();
    d.field("target", &Part::target);
    d.field("next", &Part::next);
    d.field("text", &Part::text);
    d.field("weight", &Part::weight);
}
class Rare : public Scriptlet {};

// 20 nodes in three levels, each with a component that refers to others of them.
Ref<SceneNode> makeTemplate() {
    SceneNode *top = World::makeBlueprint("template"), *group = top;
    Part* last = nullptr;
    for (int i = 0; i < 20; ++i) {
        // Nodes 5, 10 and 15 hang under the top and become the group for the four that follow: 6
        // to 9 are children of 5. Nodes 1 to 4 belong to the top itself, which is the first group.
        SceneNode* node = i ? World::makeBlueprint("part", i % 5 ? group : top) : top;
        if (i % 5 == 0) group = node;
        auto* part = static_cast<Part*>(node->add(Type::of<Part>()));
        part->target = top;
        // Links each part to the one made before it; the first gets null.
        part->next = std::exchange(last, part);
        part->text = "some text";
    }
    return top;
}

}

static void copyTemplate(benchmark::State& state) {
    TestEngine engine;
    auto source = makeTemplate(), parent = SceneNode::create("parent");
    int count = 0;
    for (auto _ : state) {
        instantiate(source, parent);
        // After 200 copies the parent is thrown away with all of them, off the clock, so that the
        // scene doesn't grow with the number of iterations.
        if (++count % 200) continue;
        state.PauseTiming();
        destroyNow(parent);
        engine.step(0);
        parent = SceneNode::create("parent");
        state.ResumeTiming();
    }
    destroyNow(source);
}
BENCHMARK(copyTemplate)->Unit(benchmark::kMicrosecond);

static void destroyCopies(benchmark::State& state) {
    TestEngine engine;
    auto source = makeTemplate();
    for (auto _ : state) {
        state.PauseTiming();
        std::vector<Ref<SceneNode>> copies;
        for (int i = 0; i < 100; ++i) copies.push_back(instantiate(source));
        state.ResumeTiming();
        for (auto& copy : copies) destroy(copy);
        // Timed along with the calls above, so that work put off until the next step is counted
        // too.
        engine.step(0);
    }
    destroyNow(source);
}
BENCHMARK(destroyCopies)->Unit(benchmark::kMicrosecond);

static void findComponentOnNode(benchmark::State& state) {
    TestEngine engine;
    auto node = SceneNode::create("node");
    node->add<Part>();
    node->add<Part>();
    node->add<Rare>();
    for (auto _ : state) benchmark::DoNotOptimize(node->get<Rare>());
}
BENCHMARK(findComponentOnNode);

static void findComponentInScene(benchmark::State& state) {
    TestEngine engine;
    auto source = makeTemplate();
    for (int i = 0; i < 100; ++i) instantiate(source);
    // The only one in the scene, created after the 2,000 nodes of the copies.
    SceneNode::create("node")->add<Rare>();
    for (auto _ : state) benchmark::DoNotOptimize(Scenes::find<Rare>());
    destroyNow(source);
}
BENCHMARK(findComponentInScene);

}
