/*
 * Times one frame of a scene in which animators, tweens and routines all run at once. The setup
 * builds a tree of slots, views and pictures, hands out the three kinds of work by index, and
 * steps a few frames before the timed loop. One controller, built in code, is shared by the
 * animators.
 */
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "tests/support/TestEngine.h"

#include <benchmark/benchmark.h>

namespace engine {

namespace {

Ref<Controller> blockController() {
    auto* breathe = new Clip;
    breathe->name = "breathe";
    breathe->length = 1.6;
    breathe->tracks = {{.field = "localScale",
                        .keys = {{0, {1, 1, 1}}, {0.8, {1.1, 1.1, 1}}, {1.6, {1, 1, 1}}},
                        .ease = {{0, 0, 0, 0}, {1, 1, 0, 0}}}};
    auto* controller = new Controller;
    auto when = [](const char* text) { return std::vector{*Controller::Condition::parse(text)}; };
    controller->parameters = {{"destroy"}, {"damage"}, {"click"}, {"lifeCount", Controller::Kind::Int, 1}};
    // The last transition has no condition and leads back to Idle from Damage and Click only, so
    // it gives Death no way back.
    controller->layers = {{.states = {{.name = "Idle", .loop = true, .clip = breathe},
                                      {.name = "Damage", .seconds = 0.3},
                                      {.name = "Click", .seconds = 0.2},
                                      {.name = "Death", .seconds = 0.35}},
                           .transitions = {{.to = "Death", .when = when("destroy")},
                                           {.to = "Damage", .when = when("damage")},
                                           {.to = "Click", .when = when("click")},
                                           {.from = {"Damage", "Click"}, .to = "Idle", .at = 1}}}};
    return controller;
}

class Block : public Scriptlet {
public:
    Steplet live() {
        // Never finishes, so the 200 routines are still running however many iterations are
        // measured.
        for (;;) co_yield nullptr;
    }
};

}

// A full board: 108 cells with three layers each, 250 animators at work, 300 running tweens and 200 routines.
static void boardFrame(benchmark::State& state) {
    TestEngine engine;
    auto controller = blockController();
    auto board = SceneNode::create("board");
    for (int i = 0; i < 324; ++i) {
        // Every third view makes a new slot and the next two join it: i = 3 creates slot 1, then 4
        // and 5 find it as child 1.
        auto view = SceneNode::create("view", i % 3 ? board->child(i / 3) : SceneNode::create("slot", board));
        auto picture = SceneNode::create("picture", view);
        auto block = view->add<Block>();
        if (i < 250) picture->add<Animator>()->setController(controller);
        if (i < 300) Tween::moveLocal(view, {0, 1, 0}, 0.5).ease(Ease::InOutQuad).pingPong(0);
        if (i < 200) block->startSteplet(block->live());
    }
    engine.frames(10);
    for (auto _ : state) engine.step(1 / 60.0);
}
BENCHMARK(boardFrame)->Unit(benchmark::kMicrosecond);

}
