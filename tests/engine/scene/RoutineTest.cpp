/*
 * Checks when routines go on and when they end. Walker's coroutines return a Steplet and hand over
 * with co_yield what they wait for; startSteplet runs one up to its first real wait, and the
 * engine's frames carry it on from there. Notes collect in steps with the frame number, where "@1"
 * is the first frame run, so the expected strings show order and moment together. Where a routine
 * holds a lock, the lock tells when it was dropped.
 */
#include "engine/base/Awaited.h"
#include "engine/base/Event.h"
#include "engine/scene/Time.h"
#include "tests/support/TestEngine.h"

#include <gtest/gtest.h>

namespace engine {

struct Gate {
    bool isShut = true;
    int asked = 0;
    bool keepWaiting() { return ++asked, isShut; }
};

class Walker : public Scriptlet {
public:
    std::string steps;
    Gate gate;

    void note(const std::string& text) { steps += text + "@" + std::to_string(Time::frame()) + " "; }
    Steplet frames(int count) {
        // Each nullptr waits for one frame. With a count of 0 there is no wait, and the note is
        // written in the same go.
        for (int i = 0; i < count; ++i) co_yield nullptr;
        note("walked");
    }
    Steplet timed(double seconds) {
        co_yield Seconds{seconds};
        note("timed");
    }
    // The inner routine may be running already, not yet started or over. As frames(0) does not
    // wait, "free" falls into the same frame as "outer".
    Steplet outer(Value inner) {
        co_yield inner;
        note("outer");
        co_yield frames(0);
        note("free");
    }
    Steplet fails() {
        co_yield nullptr;
        throw Error("as the test wants");
    }
    Steplet catches(Steplet inner) {
        try {
            co_yield inner;
        } catch (const Error&) {
            note("caught");
        }
    }
    Steplet waits() {
        // The gate itself is asked and not a copy, as the test counts the questions and opens the
        // gate from outside.
        co_yield gate;
        note("open");
    }
    Steplet hears(Event<std::string>& said, Event<int>& counted) {
        Awaited<std::string> word;
        // Takes no value, so it can listen to an Event<int> and ignore the number.
        Awaited<> number;
        said.add(word);
        counted.add(number);
        co_yield word;
        note(*word);
        co_yield number;
        note("counted");
    }
    Steplet atEnd() {
        co_yield EndOfFrame{};
        note("end");
        co_yield EndOfFrame{};
        note("end");
    }
    // As a parameter the lock lives in the routine's own frame and opens when that is destroyed.
    // The loop does not end by itself.
    Steplet holds(Lock lock) {
        for (;;) co_yield bool(lock);
    }
    Steplet leaves() {
        node()->setActive(false);
        steps += "left ";
        co_yield nullptr;
        steps += "never";
    }
};

class Routine : public testing::Test {
protected:
    TestEngine engine;
    Ref<Walker> walker = SceneNode::create("walker")->add<Walker>();
};

TEST_F(Routine, waitsForFramesAndTimes) {
    // Goes to frame 1 first. From there two frames and 0.5 s both end in frame 3, noted in the
    // order of starting, while a wait of 0 s still takes until frame 2.
    engine.step(0.25);
    walker->startSteplet(walker->frames(2));
    walker->startSteplet(walker->timed(0.5));
    walker->startSteplet(walker->timed(0));
    engine.frames(4, 0.25);
    EXPECT_EQ(walker->steps, "timed@2 walked@3 timed@3 ");
}

TEST_F(Routine, goesOnRightAfterTheInnerOne) {
    auto inner = walker->startSteplet(walker->frames(2));
    walker->startSteplet(walker->outer(inner));
    // This inner routine was not started by itself and runs as part of the outer one. Its single
    // frame is over in frame 1, before the two of the other.
    walker->startSteplet(walker->outer(walker->frames(1)));
    engine.frames(3);
    EXPECT_EQ(walker->steps, "walked@1 outer@1 walked@1 free@1 walked@2 outer@2 walked@2 free@2 ");
    walker->steps.clear();
    walker->startSteplet(walker->outer(inner)); // has ended: costs nothing
    EXPECT_EQ(walker->steps, "outer@3 walked@3 free@3 ");
}

TEST_F(Routine, failsIntoTheOuterOneOnlyWhenNested) {
    walker->startSteplet(walker->catches(walker->fails()));
    // Started on its own, it only ends with its error. The outer one that waits for it goes on as
    // after a normal end.
    Steplet started = walker->startSteplet(walker->fails());
    walker->startSteplet(walker->outer(started));
    engine.frames(2);
    EXPECT_EQ(walker->steps, "caught@1 outer@1 walked@1 free@1 ");
}

TEST_F(Routine, asksAWaitAtOnceAndThenOnceAFrame) {
    walker->startSteplet(walker->waits());
    EXPECT_EQ(walker->gate.asked, 1);
    engine.frames(2);
    // Once at the yield and once in each of the two frames make 3.
    EXPECT_EQ(walker->gate.asked, 3);
    walker->gate.isShut = false;
    engine.frames(1);
    EXPECT_EQ(walker->steps, "open@3 ");
}

TEST_F(Routine, waitsForWhatCallbacksBring) {
    Event<std::string> said;
    Event<int> counted;
    walker->startSteplet(walker->hears(said, counted));
    engine.frames(2);
    EXPECT_EQ(walker->steps, "");
    said.raise("hello");
    engine.frames(1);
    // Raised after frame 3 has run, so the routine notices it in frame 4.
    counted.raise(3);
    EXPECT_EQ(walker->steps, "hello@3 ");
    engine.frames(1);
    EXPECT_EQ(walker->steps, "hello@3 counted@4 ");
    said.raise("nobody waits any more");
}

TEST_F(Routine, waitsForTheEndOfTheFrame) {
    walker->startSteplet(walker->atEnd());
    // The second wait begins at the end of frame 1 and lasts until the end of frame 2; it is not
    // met by the moment that ended the first.
    engine.frames(3);
    EXPECT_EQ(walker->steps, "end@1 end@2 ");
}

TEST_F(Routine, endsWithItsHostAndOpensItsLocks) {
    Lockable input;
    Steplet routine = walker->startSteplet(walker->holds(input.lock()));
    engine.frames(1);
    EXPECT_TRUE(input.isLocked() && routine.isRunning());
    // Ends the routine at once, without waiting for a frame, and the lock opens with it.
    walker->setEnabled(false);
    EXPECT_FALSE(input.isLocked() || routine.isRunning());
    walker->startSteplet(walker->holds(input.lock())); // on a disabled component of an active node
    EXPECT_TRUE(input.isLocked());
    destroyNow(walker->node());
    EXPECT_FALSE(input.isLocked());
}

TEST_F(Routine, endsWithALife) {
    auto view = SceneNode::create("view");
    view->beginLife();
    Lockable input;
    // The second argument ties the routine to the view's life as well. The walker stays enabled,
    // yet endLife ends the routine at once.
    walker->startSteplet(walker->holds(input.lock()), Ref<Object>(view));
    engine.frames(2);
    EXPECT_TRUE(input.isLocked());
    view->endLife();
    EXPECT_FALSE(input.isLocked());

    walker->startSteplet(walker->holds(input.lock()), Ref<Object>(view));
    destroyNow(view);
    // Here a frame may pass before the lock is looked at, unlike after endLife.
    engine.frames(1);
    EXPECT_FALSE(input.isLocked());
}

TEST_F(Routine, goesOnToItsNextYieldWhenItEndsItself) {
    // Switching off its own node does not cut the routine short: it still writes "left" and is
    // dropped at the next yield.
    walker->startSteplet(walker->leaves());
    engine.frames(2);
    EXPECT_EQ(walker->steps, "left ");
    // The node is off, so the start is refused. Even frames(0), which needs no wait, writes
    // nothing.
    Steplet refused = walker->startSteplet(walker->frames(0));
    EXPECT_TRUE(refused.hasEnded());
    EXPECT_EQ(walker->steps, "left ");
}

}
