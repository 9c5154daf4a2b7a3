#include "lobby/ports/ILobbyStory.h"
#include "lobby/scenarios/BaseLobbyStartScenario.h"
#include "tests/support/TestGame.h"

namespace game {

namespace {

struct Start : BaseLobbyStartScenario {
    std::vector<std::string> missing;
    int variablesFilled = 0;
    std::vector<std::string> missingParts() const override {
        if (missing == std::vector<std::string>{"a mistake"}) throw std::runtime_error("a mistake");
        return missing;
    }
    void fillLuaVariables() override { variablesFilled++; }
};

struct Story : ILobbyStory {
    int starts = 0;
    void onLobbyStarted() override { starts++; }
};

struct StartItem : AbstractScenarioItem {
    bool isReady = false, hasRun = false;
    bool checkCondition() override { return isReady; }
    void execute() override { hasRun = true; }
    void end() { finishExecute(); }
};

struct LobbyStartTest : testing::Test {
    TestGame engine;
    std::shared_ptr<Story> story = std::make_shared<Story>();
    Ref<StartItem> first = SceneNode::create("First")->add<StartItem>(),
                   second = SceneNode::create("Second")->add<StartItem>();
    Ref<Start> start;
    int completed = 0;
    std::vector<std::string> warnings;
    Action<std::string, std::string, Log::Level> listener = [this](const std::string& text,
                                                                   const std::string&, Log::Level level) {
        if (level == Log::Level::Warning) warnings.push_back(text);
    };

    LobbyStartTest() {
        Log::received.add(listener);
        ComponentProvider::registerComponent<ILobbyStory>(story);
    }
    ~LobbyStartTest() { Log::received.remove(listener); }

    void open(std::vector<std::string> missing) {
        auto node = SceneNode::create("Start");
        node->setActive(false);
        start = node->add<Start>();
        start->missing = std::move(missing);
        start->crunchItems = {first};
        start->idleItems = {nullptr, second};
        start->scenarioCompleted.add([this] { completed++; });
        node->setActive(true);
    }
};

TEST_F(LobbyStartTest, TheLobbyOpensWhenAllIsThere) {
    open({"island", "quests"});
    engine.seconds(9);
    start->missing = {"island"};
    engine.seconds(0.5);
    EXPECT_EQ(story->starts, 0);
    EXPECT_TRUE(start->isExecuting());
    start->missing.clear();
    engine.frames(4);
    EXPECT_EQ(story->starts, 1);
    EXPECT_EQ(start->variablesFilled, 1);
    EXPECT_FALSE(start->isExecuting());
    EXPECT_EQ(completed, 1);
    EXPECT_TRUE(warnings.empty());
}

TEST_F(LobbyStartTest, ItOpensWithoutWhatDoesntCome) {
    open({"island", "quests"});
    engine.seconds(11);
    EXPECT_FALSE(start->isExecuting());
    ASSERT_EQ(warnings.size(), 1u);
    EXPECT_NE(warnings[0].find("island, quests"), std::string::npos) << warnings[0];
    EXPECT_EQ(story->starts, 0);
    start->missing.clear();
    engine.frames(2);
    EXPECT_EQ(story->starts, 1) << "it joins when it comes";
    EXPECT_EQ(warnings.size(), 1u);
}

TEST_F(LobbyStartTest, AMistakeDoesntKeepItShut) {
    open({"a mistake"});
    engine.seconds(1);
    EXPECT_FALSE(start->isExecuting());
}

TEST_F(LobbyStartTest, AtMostOneItemRunsAtTheStart) {
    second->isReady = true;
    open({});
    engine.seconds(1);
    EXPECT_TRUE(second->hasRun);
    EXPECT_TRUE(start->isExecuting());
    first->isReady = true;
    second->end();
    engine.frames(2);
    EXPECT_FALSE(start->isExecuting());
    EXPECT_FALSE(first->hasRun);
}

}

}
