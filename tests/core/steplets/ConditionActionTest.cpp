/*
 * Checks the queues that run condition actions one after another, in a plain form and as a scene
 * component, and the migration action that uses them. A queue starts an action and waits until
 * onActionComplete is called on it, then goes on to the next one whose condition holds. The tests'
 * steps only note their names when started, so the test itself ends each one and compares the list
 * of starts with the order it expects.
 */
#include "core/spare/ConditionActionQueue.h"
#include "core/spare/MBConditionActionQueue.h"
#include "core/spare/MigrationConditionAction.h"
#include "tests/support/TestEngine.h"

#include <gtest/gtest.h>

namespace game {

// Writes its name down when it starts and waits to be ended.
template<class Base> struct Step : Base {
    // Returns without calling onActionComplete, so the queue stays at this step until the test
    // ends it.
    bool startAction() override {
        started->push_back(name);
        return true;
    }
    bool checkCondition() override { return applies; }
    std::string name;
    // Points to the fixture's list, shared by its steps; it must be set before the queue starts
    // the step.
    std::vector<std::string>* started = nullptr;
    bool applies = true;
};
using PlainStep = Step<ConditionAction>;

struct ConditionActionQueueTest : testing::Test {
    std::shared_ptr<PlainStep> step(const std::string& name) {
        auto step = std::make_shared<PlainStep>();
        step->name = name;
        step->started = &started;
        return step;
    }
    std::vector<std::string> started;
    std::shared_ptr<PlainStep> a = step("a"), b = step("b"), c = step("c");
    // Declared after the steps because members are initialised in order and the queue copies their
    // pointers. The null entry checks that gaps in the list are skipped.
    ConditionActionQueue queue{{a, nullptr, b, c}};
};

TEST_F(ConditionActionQueueTest, runsWhatAppliesWhenItsTurnComes) {
    int ends = 0;
    queue.executionComplete.add([&] { ends++; });
    queue.executeActionQueue();
    queue.executeActionQueue();      // refused
    queue.initConditionActions({b}); // refused
    // Changed while a is already running: the condition is asked when b's turn comes, not when the
    // queue starts.
    b->applies = false;
    EXPECT_EQ(queue.getActiveActions(), (std::vector<IConditionAction*>{a.get(), c.get()}));
    // A failed action doesn't stop the queue; c starts next because b no longer applies.
    a->onActionComplete(ActionStatus::Fail);
    a->onActionComplete(ActionStatus::Success); // nobody listens any more
    EXPECT_EQ(started, (std::vector<std::string>{"a", "c"}));
    EXPECT_FALSE(queue.isComplete());
    c->onActionComplete(ActionStatus::Success);
    EXPECT_TRUE(queue.isComplete());
    EXPECT_EQ(ends, 1);
}

TEST_F(ConditionActionQueueTest, endsAfterTheForcedAction) {
    // Called before the start, this doesn't skip a. The queue runs up to b and ends there, so c is
    // never started.
    queue.forceComplete(b.get());
    queue.executeActionQueue();
    a->onActionComplete(ActionStatus::Success);
    b->onActionComplete(ActionStatus::Success);
    EXPECT_TRUE(queue.isComplete());
    EXPECT_EQ(started, (std::vector<std::string>{"a", "b"}));
}

TEST_F(ConditionActionQueueTest, anEmptyQueueIsCompleteAtOnce) {
    // For callers who want no queue at all when there is nothing to do; a queue made directly is
    // empty but usable.
    EXPECT_EQ(ConditionActionQueue::createNotEmptyConditionActionQueue({}), nullptr);
    ConditionActionQueue empty;
    empty.executeActionQueue();
    EXPECT_TRUE(empty.isComplete());
}

TEST_F(ConditionActionQueueTest, aQueueMayEndBeforeItsActions) {
    // The queue is a temporary and is gone at the end of this statement, with a still running.
    // Ending a afterwards must not reach into the dead queue, and b stays unstarted.
    std::make_unique<ConditionActionQueue>(ConditionActionQueue::Actions{a, b})->executeActionQueue();
    a->onActionComplete(ActionStatus::Success);
    EXPECT_EQ(started, std::vector<std::string>{"a"});
}

TEST_F(ConditionActionQueueTest, anActionThatThrowsHasFailed) {
    TestEngine engine;
    struct Faulty : ConditionAction {
        bool startAction() override { throw Error("no such file"); }
    };
    queue.initConditionActions({std::make_shared<Faulty>(), a});
    queue.executeActionQueue();
    // The exception stays inside the queue and counts as a failure, so a gets its turn.
    EXPECT_EQ(started, std::vector<std::string>{"a"});
}

class MBConditionActionQueueTest : public testing::Test {
protected:
    MBConditionActionQueueTest() {
        for (auto name : {"a", "b", "c", "d"}) {
            auto step = queue->node()->add<Step<MBConditionAction>>();
            step->name = name;
            step->started = &started;
            steps.push_back(step);
        }
        // The list is filled by its described field name, as loaded scene data would be, and must
        // be set before the queue starts. Renaming the field breaks this line at run time, not
        // when compiling.
        Type::of(*queue).field("_conditionsList")->set(*queue, steps);
        queue->executeActionQueue();
    }
    // Declared first so that it exists before the queue's node is created and is destroyed after
    // the references below.
    TestEngine engine;
    Ref<MBConditionActionQueue> queue = SceneNode::create("queue")->add<MBConditionActionQueue>();
    std::vector<std::string> started;
    std::vector<Ref<MBConditionAction>> steps;
};

TEST_F(MBConditionActionQueueTest, passesOverActionsThatAreGone) {
    destroyNow(steps[1]);
    steps[0]->onActionComplete(ActionStatus::Success);
    EXPECT_EQ(started, (std::vector<std::string>{"a", "c"}));
    // The running step c is destroyed and can't report its end any more. The queue notices in the
    // next frame and goes on to d.
    destroyNow(steps[2]);
    engine.frames(1);
    EXPECT_EQ(started, (std::vector<std::string>{"a", "c", "d"}));
}

TEST_F(MBConditionActionQueueTest, endsWithItsComponent) {
    Hold memory(&*queue);
    destroyNow(queue);
    // The step's report comes after the queue component was destroyed, so b must not start.
    steps[0]->onActionComplete(ActionStatus::Success);
    EXPECT_EQ(started, std::vector<std::string>{"a"});
}

struct Migration : MigrationConditionAction {
    using MigrationConditionAction::MigrationConditionAction;
    bool applyMigration() override {
        MigrationConditionAction::applyMigration();
        // Reports its end before returning, so a queue with this action alone is complete when
        // executeActionQueue returns.
        onActionComplete(ActionStatus::Success);
        return true;
    }
};

TEST(MigrationConditionAction, runsOnceForFilesOfItsVersions) {
    TestEngine engine;
    std::string file = "migration_test.txt";
    // Applies to files of versions 1 to 3 and leaves them at version 5.
    auto migration = std::make_shared<Migration>(1, 3, file, 5);
    auto run = [&] {
        ConditionActionQueue queue({migration});
        queue.executeActionQueue();
        EXPECT_TRUE(queue.isComplete());
        return FileUtils::getFileVersion(file);
    };
    FileUtils::setFileVersion(file, 2, false);
    // Version 2 is in range, but without a file nothing is migrated, and the queue completes all
    // the same.
    EXPECT_EQ(run(), 2); // no such file
    // The stream is a temporary, so the file is written and closed before the next run looks for
    // it.
    std::ofstream(FileUtils::getSandBoxPathToFile(file)) << "x";
    EXPECT_EQ(run(), 5);
    FileUtils::setFileVersion(file, 7, false);
    // Version 7 lies outside 1 to 3 and stays as it is.
    EXPECT_EQ(run(), 7);
}

}
