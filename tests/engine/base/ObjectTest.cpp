#include "engine/base/Lock.h"
#include "engine/base/Steplet.h"

#include <gtest/gtest.h>

namespace engine {

struct INamed {
    virtual ~INamed() = default;
    virtual std::string name() { return "thing"; }
};

class Thing : public Object, public virtual INamed {
public:
    int sum = 0;
    void add(int n) { sum += n; }
    void reset() { sum = 0; }
    void fail() { throw Error("as the test wants"); }
    Steplet count(int to) {
        for (sum = 0; sum < to; ++sum) co_yield sum;
    }
};

TEST(Ref, isAbsentAfterTheEndThroughEveryClass) {
    Thing* thing = new Thing;
    Ref<Thing> ref = thing;
    Ref<INamed> named = ref;
    Ref<Object> object = thing;
    EXPECT_EQ(named->name(), "thing");
    EXPECT_TRUE(named == ref && object.as<INamed>() == named);

    Object::end(thing);
    Object::freeEnded();
    EXPECT_FALSE(ref || named || object);
    EXPECT_THROW(named->name(), AbsentObject);
    EXPECT_TRUE(named == ref) << "identity stays";
    EXPECT_TRUE(Ref<INamed>(ref) == named);
}

TEST(LifeRef, endsWithTheLife) {
    Thing thing;
    LifeRef<Thing> first = &thing;
    Event<int> event;
    event.add({&thing, &Thing::add});
    event.raise(1);
    thing.record()->endLife();
    event.raise(1);
    EXPECT_FALSE(first);
    EXPECT_TRUE(LifeRef<Thing>(&thing));
    EXPECT_EQ(thing.sum, 1);
}

TEST(Event, callsInOrderOverASnapshot) {
    std::string calls;
    Event<> event;
    Action<> late = [&] { calls += "late "; };
    event.add([&] {
        calls += "first ";
        event.add(late);
    });
    event.add([&]() -> void { throw Error("as the test wants"); });
    event.add([&] { calls += "last "; });
    event.raise();
    EXPECT_EQ(calls, "first last ");
    event.remove(late);
    event.raise();
    EXPECT_EQ(calls, "first last first last ");
}

TEST(Event, removesTheLastEqualAction) {
    Thing thing;
    Event<int> event;
    event.add({&thing, &Thing::add});
    event.add({&thing, &Thing::reset});
    event.add({&thing, &Thing::add});
    event.remove({&thing, &Thing::add});
    event.raise(5);
    EXPECT_EQ(thing.sum, 0);
}

TEST(Action, keepsTheMemoryButNotTheSceneChange) {
    Thing* thing = new Thing;
    Action<int> add{thing, &Thing::add};
    Object::end(thing);
    Object::freeEnded();
    add(3);
    EXPECT_EQ(thing->sum, 3) << "a destroyed object still gets its calls";
    EXPECT_FALSE(add.isOver());
    Object::forgetBindings();
    Object::freeEnded();
    EXPECT_TRUE(add.isOver());
    add(3); // nothing happens
}

TEST(Action, ofASharedClassEndsWithIt) {
    struct Manager : std::enable_shared_from_this<Manager> {
        int calls = 0;
        void onEvent() { ++calls; }
    };
    auto manager = std::make_shared<Manager>();
    Event<int, std::string> event;
    event.add({manager.get(), &Manager::onEvent});
    event.raise(1, "text");
    EXPECT_EQ(manager->calls, 1);
    EXPECT_EQ(manager.use_count(), 1);
    manager.reset();
    event.raise(1, "text");
}

TEST(Lock, releasesOnceAndMayOutliveWhatItLocks) {
    std::vector<bool> changes;
    Lock kept;
    {
        Lockable input;
        input.changed.add([&](bool locked) { changes.push_back(locked); });
        Lock a = input.lock(), b = input.lock();
        Lock moved = std::move(a);
        a.release();
        EXPECT_EQ(input.count(), 2);
        moved.release();
        moved.release();
        EXPECT_EQ(input.count(), 1);
        kept = std::move(b);
    }
    kept.release();
    EXPECT_EQ(changes, (std::vector{true, false}));
}

TEST(Steplet, stepsByHandAndKeepsItsObject) {
    Thing* thing = new Thing;
    Steplet routine = thing->count(3);
    EXPECT_FALSE(routine.isStarted());
    Object::end(thing);
    int steps = 0;
    while (routine.step()) {
        Object::freeEnded();
        ++steps;
    }
    EXPECT_EQ(steps, 3);
    EXPECT_EQ(routine.current().as<int>(), 2) << "stays readable";
    EXPECT_TRUE(routine.hasEnded());
    Ref<Thing> ref = thing;
    Object::freeEnded();
    EXPECT_FALSE(ref.record()->hasMemory());
}

Steplet holdLock(Lock lock) {
    co_yield lock.operator bool();
    co_yield nullptr;
}

TEST(Steplet, opensItsLocksWhenStopped) {
    Lockable slot;
    Steplet routine = holdLock(slot.lock());
    routine.step();
    EXPECT_TRUE(slot.isLocked());
    routine.stop();
    EXPECT_FALSE(slot.isLocked());
    EXPECT_FALSE(routine.step());
}

}
