/*
 * Steps an engine by hand and checks what a frame promises. Results of background work and web
 * requests arrive only with the next step, equal steps give equal random numbers and times, and a
 * program that has quit runs no further frame. Each run builds its own TestEngine, so nothing may
 * carry over from the one before.
 */
#include "tests/support/TestEngine.h"

#include "engine/base/Random.h"
#include "engine/base/Stopwatch.h"
#include "engine/base/Workers.h"
#include "engine/device/Device.h"
#include "engine/libs/Script.h"
#include "engine/libs/Web.h"
#include "engine/scene/SceneNode.h"

#include <gtest/gtest.h>

namespace engine {

TEST(Engine, answersComeInTheNextFrame) {
    TestEngine engine;
    int answers = 0;
    Web::answer([](const WebRequest&) { return WebAnswer{.body = "hello"}; });
    engine.frames(1);
    Workers::run([] { return 1; }, [&] { ++answers; });
    WebRequest request = Web::get("http://any").send();
    EXPECT_TRUE(answers == 0 && request.keepWaiting());
    engine.frames(1);
    EXPECT_EQ(answers, 1);
    EXPECT_EQ(request.text(), "hello");
}

TEST(Engine, aSteppedRunIsRepeatable) {
    std::vector<double> runs[2];
    for (auto& run : runs) {
        TestEngine engine;
        Stopwatch watch;
        // The second run would find the 1 set below if script globals outlived their engine.
        EXPECT_TRUE(Script::run("return left").is<ScriptNil>());
        Script::run("left = 1");
        engine.frames(2, 0.25);
        run = {Random::shared().value(), Script::run("return math.random(1000)").to<double>(),
               watch.seconds()};
    }
    EXPECT_EQ(runs[0], runs[1]);
    EXPECT_EQ(runs[0][2], 0.5);
}

TEST(Engine, noFrameFollowsOnceTheProgramEndsInTheBackground) {
    struct Part : Scriptlet {
        void onFrame() override { ++*frames; }
        int* frames = nullptr;
    };
    TestEngine engine;
    int frames = 0;
    SceneNode::create("a")->add<Part>()->frames = &frames;
    engine.frames(1);
    engine.pause();
    Device::quit();
    // The step reports the end by returning false, and the count stays at the one frame run before
    // the pause.
    EXPECT_FALSE(engine.step(0.1));
    EXPECT_EQ(frames, 1);
}

}
