/*
 * Drives StepletRunner and its helpers by turning frames by hand, and counts which calls have come
 * by then. The first tests deal with delayed calls: their units, the pause, cancelling and a
 * change of scene. The others run coroutines, each `co_yield` being a place where the runner may
 * wait, and look at how results and errors get out.
 */
#include "core/steplets/StepletRunner.h"

#include "core/steplets/StepletExtensions.h"
#include "core/steplets/StepletWithData.h"
#include "core/steplets/WaitForFrames.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "tests/support/TestEngine.h"

#include <gtest/gtest.h>

namespace game {

struct StepletRunnerTest : testing::Test {
    TestEngine engine;
    Ref<StepletRunner> runner = StepletRunner::instance();
    int calls = 0;
    Action<> count = [this] { calls++; };
};

TEST_F(StepletRunnerTest, callsAfterATimeOrSomeFrames) {
    runner->delayedCall(count, 0);
    runner->waitFewFramesAndDo(count, 0);
    EXPECT_EQ(calls, 2);
    // The type of the number chooses its unit: an int counts frames, a double counts seconds. Zero
    // frames called at once above, but zero seconds waits for the next frame. So `calls` goes from
    // 2 to 3 after one frame, and to 4 after the second.
    runner->delayedCall(count, 0.0);
    runner->delayedCall(count, 2);
    EXPECT_EQ(calls, 2);
    engine.frames(1);
    EXPECT_EQ(calls, 3);
    engine.frames(1);
    EXPECT_EQ(calls, 4);
    runner->waitForEndOfFrameAndDo(count);
    EXPECT_EQ(calls, 4);
    engine.frames(1);
    EXPECT_EQ(calls, 5);
}

TEST_F(StepletRunnerTest, gameTimeStandsStillForPausedCallsOnly) {
    auto pause = Time::hold(0);
    runner->delayedCall(count, 1.0);
    // The last argument makes this call go by real time, so it comes through while the game's time
    // is held at 0.
    runner->delayedCall(count, 1.0, true);
    engine.seconds(2);
    EXPECT_EQ(calls, 1);
}

TEST_F(StepletRunnerTest, oneCancelStopsAllPendingCallsOfAnAction) {
    int others = 0;
    runner->delayedCall(count, 1.0);
    runner->delayedCall([&] { others++; }, 1.0);
    runner->delayedCall(count, 5);
    StepletRunner::immortalInstance()->delayedCall(count, 1.0);
    // Takes away both calls of `count` on this runner, the one in seconds and the one in frames.
    // The immortal runner keeps its own, hence one call in the end.
    runner->cancelDelayedCall(count);
    engine.seconds(2);
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(others, 1);
}

TEST_F(StepletRunnerTest, onlyTheImmortalRunnerOutlivesTheScene) {
    // Any scene name is found and builds a scene without nodes, which is enough for the load below
    // to replace the old one.
    Scenes::setSource([](auto&) -> Scenes::Found {
        return {[] { return Scenes::Builder([] { return std::vector<SceneNode*>(); }); }};
    });
    runner->delayedCall(count, 1.0);
    StepletRunner::immortalInstance()->delayedCall(count, 1.0);
    Scenes::load("next");
    engine.seconds(2);
    EXPECT_EQ(calls, 1);
    // The Ref turns false as its runner ended with the scene; instance() then provides another.
    EXPECT_FALSE(runner);
    EXPECT_TRUE(StepletRunner::instance());
}

static Steplet failAtThirdStep() {
    co_yield 1;
    co_yield 2;
    throw Error("broken");
}
static Steplet give(int value) {
    co_yield Seconds{1};
    co_yield value;
}

TEST_F(StepletRunnerTest, aSafeStartHandsTheErrorOver) {
    std::string error;
    StepletExtensions::startStepletSafe(*runner, failAtThirdStep(), [&](auto& ex) { error += ex.what(); });
    StepletExtensions::startStepletSafe(*runner, failAtThirdStep()); // into the log
    engine.frames(5);
    EXPECT_EQ(error, "broken");
}

TEST_F(StepletRunnerTest, aRoutineKeepsItsResultOrItsError) {
    // Both routines start here, in the constructors. The last value yielded becomes the result, so
    // give(5) ends with 5.
    StepletWithData good(*runner, give(5)), bad(*runner, failAtThirdStep());
    EXPECT_TRUE(good.steplet().isRunning());
    engine.seconds(2);
    EXPECT_TRUE(good.steplet().hasEnded());
    EXPECT_EQ(good.result().as<int>(), 5);
    EXPECT_EQ(good.ex(), nullptr);
    // It had yielded 1 and 2 before it threw, yet an error leaves no result.
    EXPECT_TRUE(bad.result().isNothing());
    EXPECT_STREQ(bad.ex()->what(), "broken");
}

TEST_F(StepletRunnerTest, waitsForAllRoutinesStepByStep) {
    auto all = runner->runSteplet(StepletExtensions::waitAll({give(1), give(2)}));
    engine.frames(1);
    EXPECT_TRUE(all.isRunning());
    // Two frames are enough although both routines yield Seconds{1}: waitAll moves them on a step
    // at a time without waiting that second out.
    engine.frames(1);
    EXPECT_TRUE(all.hasEnded());
}

// Yields the same object twice, so a wait has to start its count anew once it has run out.
static Steplet waitTwice(WaitForFrames wait, int& calls) {
    for (int i = 0; i < 2; i++) {
        co_yield wait;
        calls++;
    }
}

TEST_F(StepletRunnerTest, waitsForFramesAsOftenAsAsked) {
    runner->runSteplet(waitTwice(WaitForFrames(3), calls));
    runner->runSteplet(waitTwice(WaitForFrames(0), calls)); // a frame each
    // The wait of 0 frames takes one frame each time and gives both its calls here. The wait of 3
    // comes through at frames 3 and 6, hence 3 calls after five frames and 4 after six.
    engine.frames(2);
    EXPECT_EQ(calls, 2);
    engine.frames(3);
    EXPECT_EQ(calls, 3);
    engine.frames(1);
    EXPECT_EQ(calls, 4);
}

}
