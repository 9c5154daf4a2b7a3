#include "lobby/flow/scenarios/LobbyIdleScenario.h"

#include "core/ports/ILobbyCycleController.h"
#include "core/registry/SceneComponentProvider.h"
#include "tests/support/TestGame.h"

namespace game {

namespace {

struct Lobby : Scriptlet, virtual ILobbyCycleController {
    bool isBusy = false;
    float idle = 0;
    float idleTime() const override { return idle; }
    bool isSomethingHappening() const override { return isBusy; }
    void confirmActivityForFrames(int) override {}
};

// Notes its name when it runs, and ends when told so.
struct Item : AbstractScenarioItem {
    std::string* story = nullptr;
    bool isReady = true, isOnce = true;
    bool isRemovable() const override { return isOnce; }
    bool checkCondition() override { return isReady; }
    // Doesn't finish by itself, so the queue stays on this item until the test calls end() or
    // destroys its node.
    void execute() override { *story += node()->name; }
    void end() { finishExecute(); }
};

struct LobbyIdleScenarioTest : testing::Test {
    TestGame engine;
    std::string story; // the items that ran
    Ref<Lobby> lobby = SceneNode::create("Lobby")->add<Lobby>();
    Ref<LobbyIdleScenario> queue;

    void open(std::vector<Ref<AbstractScenarioItem>> items = {}) {
        SceneComponentProvider::registerComponent<ILobbyCycleController>(lobby);
        auto node = SceneNode::create("Queue");
        // The node stays inactive until its items are set, so the queue becomes active with its
        // list complete.
        node->setActive(false);
        queue = node->add<LobbyIdleScenario>();
        queue->scenarioItems = std::move(items);
        node->setActive(true);
    }
    Ref<Item> item(const std::string& name) {
        auto item = SceneNode::create(name)->add<Item>();
        item->story = &story;
        return item;
    }
    Action<> note(const std::string& name) {
        return [this, name] { story += name; };
    }
};

TEST_F(LobbyIdleScenarioTest, OneItemComesAfterTheOther) {
    auto a = item("a"), b = item("b");
    open({a, b});
    queue->addIdle(note("c"));
    queue->addIdle(
        [&](const Action<>& done) {
            story += "d";
            // Reporting the end twice must count as one end; c still has to come after this item.
            done();
            done();
        },
        true);
    // Added last but runs first, before the items from open. In the same way d, added with true,
    // overtakes c, which was added before it.
    queue->addHighPriorityScenario(std::make_shared<SimpleScenarioItem>(note("e")));
    engine.seconds(0.4);
    EXPECT_EQ(story, "");
    engine.seconds(5);
    EXPECT_EQ(story, "ea") << "the next one waits for the end of this one";
    a->end();
    a->end();
    // Even after an end the next item does not start at once: 0.4 seconds are too short.
    engine.seconds(0.4);
    EXPECT_EQ(story, "ea");
    engine.seconds(5);
    EXPECT_EQ(story, "eab");
    destroy(b->node());
    engine.seconds(5);
    EXPECT_EQ(story, "eabdc") << "one that is destroyed is over";
}

TEST_F(LobbyIdleScenarioTest, ItemsWaitForQuietAndForTheirCondition) {
    auto again = item("a");
    again->isReady = again->isOnce = false;
    open({again});
    // An item that throws must not block the queue, so b still has its turn.
    queue->addIdle([](const Action<>&) { throw std::runtime_error("a mistake of a later feature"); });
    queue->addIdle(note("b"));
    lobby->isBusy = true;
    engine.seconds(5);
    EXPECT_EQ(story, "");
    lobby->isBusy = false;
    engine.seconds(0.4);
    EXPECT_EQ(story, "") << "a moment of quiet comes first";
    engine.seconds(5);
    EXPECT_EQ(story, "b");
    // The item was passed over while its condition was false but kept its place, so it runs once
    // the condition holds.
    again->isReady = true;
    engine.seconds(1);
    EXPECT_EQ(story, "ba");
    again->end();
    engine.seconds(1);
    EXPECT_EQ(story, "baa") << "one that isn't removable comes as often as it wants to";
}

}

}
