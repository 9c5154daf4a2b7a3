/*
 * Runs tweens in chosen time steps and checks place, turn, scale, tint and the moment of
 * completion. Callbacks made by note() add their text and the frame number to one string; the
 * first step is frame 1, so "end@5" means the fifth step. A Tween is only a handle: tweens run on
 * when nobody keeps it, and an id finds the same tween again.
 */
#include "engine/motion/Tween.h"

#include "engine/scene/Time.h"
#include "engine/scene/Tinted.h"
#include "tests/support/TestEngine.h"

#include <gtest/gtest.h>

namespace engine {

class TweenTest : public testing::Test {
protected:
    void step(double seconds) { engine.step(seconds); }
    void expectAt(Vec3 place) {
        EXPECT_LT(distance(node->position(), place), 1e-3)
            << node->position().x << ", " << node->position().y;
    }
    Action<> note(const std::string& text) {
        return [this, text] { notes += text + "@" + std::to_string(Time::frame()) + " "; };
    }

    TestEngine engine;
    Ref<SceneNode> node = SceneNode::create("coin");
    std::string notes;
};

TEST_F(TweenTest, readsItsStartAfterTheDelay) {
    step(0.25);
    Tween tween = Tween::move(node, {8, 0, 0}, 1).delay(0.5).onStart(note("start")).onComplete(note("end"));
    step(0.25);
    // The delay is still running, so the tween will start from this place and not from where the
    // node was when it was made: half way to {8, 0, 0} is {6, 2, 0}.
    node->setPosition({4, 4, 0});
    step(0.25);
    expectAt({4, 4, 0});
    step(0.5);
    expectAt({6, 2, 0});
    // The delay is not part of the elapsed time.
    EXPECT_EQ(tween.elapsed(), 0.5);
    step(0.5);
    expectAt({8, 0, 0});
    step(1);
    EXPECT_EQ(notes, "start@3 end@5 ");
    EXPECT_FALSE(tween.isRunning());
}

TEST_F(TweenTest, neverCompletesInTheFrameThatMadeIt) {
    struct Maker : Scriptlet {
        Action<> completion;
        void onStart() override {
            // Made during frame 1. With a duration of 0 the node reaches its goal in that frame,
            // but the completion waits for frame 2.
            Tween::moveX(node(), 3, 0).onComplete(completion);
            Tween::call(nullptr, 0, completion);
        }
    };
    node->add<Maker>()->completion = note("end");
    step(0.1);
    expectAt({3, 0, 0});
    EXPECT_EQ(notes, "");
    step(0.1);
    EXPECT_EQ(notes, "end@2 end@2 ");
}

TEST_F(TweenTest, changesOnlyItsPart) {
    node->setEuler({0, 0, 10});
    Tween::moveX(node, 2, 1);
    Tween::moveLocalY(node, 4, 2);
    Tween::scale(node, 3, 1);
    // The angle is not shortened. From 10 to 730 are two whole turns: half way, 370 reads as 10
    // again, and at three quarters 550 reads as 190.
    Tween::rotateZ(node, 730, 1);
    step(0.5);
    expectAt({1, 1, 0});
    EXPECT_NEAR(node->localScale().z, 2, 1e-4);
    EXPECT_NEAR(node->euler().z, 10, 1e-2) << "half of two turns";
    step(0.25);
    EXPECT_NEAR(node->euler().z, 190, 1e-2);
}

TEST_F(TweenTest, goesThereAndBack) {
    // One ping-pong is the way there and back, 2 s in all. At 1.25 s the node is a quarter into
    // the way back, at 4 - 1 = 3.
    Tween tween = Tween::moveX(node, 4, 1).pingPong(1).onComplete(note("end"));
    step(0.5);
    EXPECT_EQ(tween.direction(), 1);
    step(0.75);
    expectAt({3, 0, 0});
    EXPECT_EQ(tween.direction(), -1);
    step(0.75);
    expectAt({0, 0, 0});
    EXPECT_EQ(notes, "end@3 ");

    // 0 means without end: 10.25 s are ten whole rounds and a quarter, which puts x at 1.
    Tween::moveX(node, 4, 1).repeat(0);
    step(10.25);
    expectAt({1, 0, 0});
    Tween::cancelAll(node);
    step(1);
    expectAt({1, 0, 0});

    Tween::moveX(node, 9, 1).ease(Curve{{0, 0}, {0.5, 1}, {1, 0}}); // its curve brings it back
    step(0.5);
    expectAt({9, 0, 0});
    step(0.5);
    expectAt({1, 0, 0});
}

TEST_F(TweenTest, completesBesideWhatOthersDo) {
    Tween self;
    Tween::moveX(node, 1, 0.5).onComplete([&] {
        // Switching the node off stops neither the tween beside this one, which completes in the
        // same frame, nor the new one, which completes in frame 2.
        node->setActive(false);
        Tween::moveX(node, 2, 0).onComplete(note("next"));
    });
    self = Tween::moveY(node, 1, 0.5).onComplete([&] { notes += self.isRunning() ? "runs " : "over "; });
    // Its 0.75 s are not up when the node is destroyed at 0.6 s, so it ends without its
    // completion.
    Tween doomed = Tween::moveZ(node, 1, 0.75).onComplete(note("never"));
    step(0.5);
    EXPECT_EQ(notes, "over ");
    step(0.1);
    EXPECT_EQ(notes, "over next@2 ");
    destroyNow(node);
    EXPECT_FALSE(doomed.isRunning());
    step(1);
    EXPECT_EQ(notes, "over next@2 ");
    EXPECT_THROW(Tween::moveX(node, 1, 1), AbsentObject);
}

TEST_F(TweenTest, isCancelledAndPausedByItsHandle) {
    Tween tween = Tween::moveX(node, 4, 1).realTime().onComplete(note("a")).onComplete(note("b"));
    EXPECT_EQ(tween.completions().size(), 2u);
    Lock popup = Time::hold(0);
    step(0.25);
    tween.pause();
    step(5);
    // A paused tween has no direction, yet it still counts as running.
    EXPECT_EQ(tween.direction(), 0);
    EXPECT_TRUE(Tween::byId(tween.id()).isRunning());
    Tween::byId(tween.id()).resume();
    step(0.25);
    expectAt({2, 0, 0});
    // Runs both completions in the order they were added, but leaves the node where it is, at 2
    // and not at 4.
    tween.cancel(Completions::Run);
    EXPECT_EQ(notes, "a@3 b@3 ");
    step(1);
    expectAt({2, 0, 0});
    EXPECT_FALSE(Tween::byId(tween.id()).isRunning());
}

TEST_F(TweenTest, endsWithTheLifeOfItsNode) {
    struct Bouncer : Scriptlet {
        // Runs when the component is added, before beginLife, so this tween is not tied to that
        // life. After endLife y goes on to 0.75 while x stays at 0.5.
        void onCreate() override { Tween::moveY(node(), 1, 1).pingPong(0); }
    };
    node->add<Bouncer>();
    node->beginLife();
    Tween::moveX(node, 1, 1).onComplete(note("never"));
    Tween::call(node, 1, note("never"));
    step(0.5);
    node->endLife();
    step(0.25);
    expectAt({0.5, 0.75, 0});
    step(1);
    EXPECT_EQ(notes, "");
}

struct Paint : Scriptlet, virtual Tinted {
    Colour now;
    Colour tint() const override { return now; }
    void setTint(const Colour& tint) override { now = tint; }
};
struct GroupPaint : Paint {
    bool tintsChildren() const override { return true; }
};

TEST_F(TweenTest, tintsTheGroupFirst) {
    auto paint = node->add<Paint>();
    Tween::colour(node, {0, 1, 1, 1}, 1);
    step(0.5);
    EXPECT_EQ(paint->now, Colour(0.5, 1, 1, 1));
    auto group = node->add<GroupPaint>();
    // The group now comes first and gets the alpha, 0.25 half way from 0.5 to 0. The colour tween
    // begun earlier stays with paint and ends there.
    Tween::alpha(node, 0, 1).from(0.5f);
    step(0.5);
    EXPECT_EQ(group->now, Colour(1, 1, 1, 0.25));
    EXPECT_EQ(paint->now, Colour(0, 1, 1, 1));
}

TEST_F(TweenTest, walksPathsAtEvenSpeed) {
    // A straight line whose controls are bunched up at its start.
    BezierPath path({{0, 0, 0}, {1, 0, 0}, {1, 0, 0}, {10, 0, 0}});
    // Both parts are 10 long. Walked by its curve parameter, the first would be at x = 0.72 after
    // a quarter, not at 2.5.
    path.add({10, 0, 0}, {10, 5, 0}, {10, 5, 0}, {10, 10, 0});
    EXPECT_NEAR(path.length(), 20, 1e-3);
    Tween::bezier(node, path, 1).turnAlong();
    for (double x : {2.5, 5.0, 7.5}) {
        step(0.125);
        EXPECT_NEAR(node->position().x, x, 0.01);
    }
    // After 0.75 s the node has gone 15 of 20, to the middle of the second part. That part runs
    // along y, hence the 90 degrees.
    step(0.375);
    expectAt({10, 5, 0});
    EXPECT_NEAR(node->euler().z, 90, 0.1);

    Tween::cancelAll(node);
    // The end points are given twice. The node runs from one to the other, and as the line is
    // symmetrical it passes the middle point at half the time.
    Tween::spline(node, {{0, 0, 0}, {0, 0, 0}, {3, 3, 0}, {6, 0, 0}, {6, 0, 0}}, 1);
    step(0.5);
    EXPECT_NEAR(node->position().x, 3, 0.01);
    EXPECT_NEAR(node->position().y, 3, 0.01);
    step(0.5);
    expectAt({6, 0, 0});
}

}
