/*
 * Drives the lobby's idle queue with small fakes and checks which items run, in what order and
 * under what conditions. Items add a letter to the shared string story when they run, so one
 * string shows order, repeats and omissions. The queue starts an item once the lobby has been
 * quiet and the item's condition holds, then waits until that item reports its end. Visit carries
 * the limits on windows across queues, and the game's parameters can tighten them.
 */
#include "lobby/scenarios/LobbyIdleScenario.h"

#include "core/ports/ILobbyCycleController.h"
#include "core/ports/IUserProfileController.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/parameters/GameParameters.h"
#include "engine/base/Files.h"
#include "engine/device/Device.h"
#include "level/Events.h"
#include "level/session/LobbyToInGamePasser.h"
#include "lobby/ports/ILobbyStory.h"
#include "lobby/scenarios/Visit.h"
#include "tests/support/TestGame.h"

namespace game {

namespace {

// Lets a test decide whether the lobby is busy and how long the player has been idle. Nothing
// changes idle by itself: it stays at the value set, however much engine time passes.
struct Lobby : Scriptlet, virtual ILobbyCycleController {
    bool isBusy = false;
    float idle = 0;
    float idleTime() const override { return idle; }
    bool isSomethingHappening() const override { return isBusy; }
    void confirmActivityForFrames(int) override {}
    Lock hold() override { return {}; }
};

// Notes its name when it runs, and ends when told so.
struct Item : AbstractScenarioItem {
    std::string* story = nullptr;
    // As set here an item may run at once, is dropped after its run and doesn't count as a popup.
    // Tests change these flags before the queue looks at them.
    bool isReady = true, isOnce = true, isPopup = false;
    bool isRemovable() const override { return isOnce; }
    bool isPopupScenario() const override { return isPopup; }
    bool checkCondition() override { return isReady; }
    // Running doesn't finish the item. The queue stays occupied until the test calls end, which
    // makes the waiting visible.
    void execute() override { *story += node()->name; }
    void end() { finishExecute(); }
};

struct Profile : IUserProfileController {
    Event<> updated;
    bool isInitialized() const override { return true; }
    Event<>& dataUpdated() override { return updated; }
    std::string focusGroupId() const override { return "1"; }
    void allowQuestFocusGroupChange() override {}
};

struct LobbyIdleScenarioTest : testing::Test {
    TestGame engine;
    std::string story; // the items that ran
    Ref<Lobby> lobby = SceneNode::create("Lobby")->add<Lobby>();
    Ref<LobbyIdleScenario> queue;

    // The node is inactive while the queue is put together, so that the queue awakes with its
    // items already listed and the lobby already registered.
    void open(std::vector<Ref<AbstractScenarioItem>> items = {}) {
        SceneComponentProvider::registerComponent<ILobbyCycleController>(lobby);
        auto node = SceneNode::create("Queue");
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
    // Makes the parameters load with the given popup mode. The profile, the folder and the file
    // have to be in place before restartLoading, and the frames after it give the loading time to
    // finish. It is called before open, so the queue meets parameters that are ready.
    void setPopups(const std::string& mode) {
        ComponentProvider::registerComponent<IUserProfileController>(std::make_shared<Profile>());
        Device::facts().shippedFolder = Device::dataFolder() / "shipped";
        // The pieces join into a small JSON object: for NOPOPUPS it reads {"popups": "NOPOPUPS"}.
        Files::replace(Device::shippedFolder() / "parameters.json", R"({"popups": ")" + mode + "\"}");
        auto parameters = std::make_shared<GameParameters>(false);
        ComponentProvider::registerComponent<GameParameters>(parameters);
        parameters->restartLoading();
        engine.frames(20);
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
            // Reporting the end twice must count once. Otherwise the second report could end the
            // item that comes next.
            done();
            done();
        },
        true);
    queue->addHighPriorityScenario(std::make_shared<SimpleScenarioItem>(note("e")));
    // The first item needs a longer quiet than 0.4 seconds, and the same pause is checked again
    // between two items.
    engine.seconds(0.4);
    EXPECT_EQ(story, "");
    engine.seconds(5);
    EXPECT_EQ(story, "ea") << "the next one waits for the end of this one";
    a->end();
    a->end();
    engine.seconds(0.4);
    EXPECT_EQ(story, "ea");
    engine.seconds(5);
    EXPECT_EQ(story, "eab");
    // An item that is destroyed can't report its end any more. The queue has to notice that by
    // itself, or "d" and "c" would wait forever.
    destroy(b->node());
    engine.seconds(5);
    EXPECT_EQ(story, "eabdc") << "one that is destroyed is over";
}

TEST_F(LobbyIdleScenarioTest, ItemsThatStandBelowTheQueueBelongToIt) {
    auto a = item("a"), b = item("b");
    auto node = SceneNode::create("Queue");
    node->setActive(false);
    node->add<LobbyIdleScenario>()->scenarioItems = {a};
    // Here "a" is both listed and a child, while "b" is a child alone. Both are collected, and "a"
    // must not be queued twice.
    for (auto& one : {a, b}) one->node()->setParent(node);
    SceneComponentProvider::registerComponent<ILobbyCycleController>(lobby);
    node->setActive(true);
    engine.seconds(3);
    a->end();
    engine.seconds(3);
    EXPECT_EQ(story, "ab") << "the listed one comes first, and once";
}

TEST_F(LobbyIdleScenarioTest, ItemsWaitForQuietAndForTheirCondition) {
    auto again = item("a");
    // It can't run yet, and it stays in the queue after a run.
    again->isReady = again->isOnce = false;
    open({again});
    // An item that throws is given up and the queue goes on. The expected "b" shows that neither
    // it nor the unready "a" blocks what stands behind them.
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
    again->isReady = true;
    engine.seconds(1);
    EXPECT_EQ(story, "ba");
    again->end();
    engine.seconds(1);
    EXPECT_EQ(story, "baa") << "one that isn't removable comes as often as it wants to";
}

TEST_F(LobbyIdleScenarioTest, EachHasItsTurnAndTwoWindowsThatNobodyAskedForAreEnough) {
    auto visit = std::make_shared<Visit>();
    visit->make();
    // Queues an item for the given turn that notes its name and ends at once, so order and limits
    // depend on the turn alone.
    auto add = [&](const char* name, LobbyTurn turn) {
        auto action = [this, name](const Action<>& done) {
            story += name;
            done();
        };
        queue->addIdle(std::make_shared<AsyncScenarioItem>(turn, AsyncScenarioItem::alwaysTrue, action));
    };
    open();
    add("q", LobbyTurn::Question);
    add("b", LobbyTurn::Begins);
    add("o", LobbyTurn::Over);
    add("e", LobbyTurn::Earned);
    engine.seconds(10);
    // The turn decides, not the order of adding: earned things first, then what is over, then what
    // begins. The last two use up the two windows, and the question is left out.
    EXPECT_EQ(story, "eob");

    destroy(queue->node()); // to another lobby
    engine.frames(2);
    open();
    add("q", LobbyTurn::Question);
    add("e", LobbyTurn::Earned);
    engine.seconds(10);
    // The count lives in the visit and not in the queue, so a new lobby brings no new windows.
    // Earned things aren't counted, which is why another "e" still comes.
    EXPECT_EQ(story, "eobe") << "the visit goes on";

    // Begins the count anew, so the question that was held back twice now gets its turn.
    visit->begin(); // after a level
    destroy(queue->node());
    engine.frames(2);
    open();
    add("q", LobbyTurn::Question);
    engine.seconds(10);
    EXPECT_EQ(story, "eobeq");
}

TEST_F(LobbyIdleScenarioTest, NoWindowBreaksIntoTheStory) {
    struct Story : ILobbyStory {
        bool isSpeaking = true;
        bool isAboutToSpeak() const override { return isSpeaking; }
    };
    auto day = std::make_shared<Story>();
    ComponentProvider::registerComponent<ILobbyStory>(day);
    auto visit = std::make_shared<Visit>();
    visit->make();
    auto first = item("a"), second = item("b");
    // The story holds back popups, so both items have to count as such.
    first->isPopup = second->isPopup = true;
    open({first, second});
    engine.seconds(5);
    EXPECT_EQ(story, "") << "somebody is about to speak";
    day->isSpeaking = false;
    engine.seconds(2);
    EXPECT_EQ(story, "a");
    visit->keepQuiet();
    // Ending the first item frees the queue. What keeps "b" back after this is the quiet asked for
    // by the visit, until begin lifts it.
    first->end();
    engine.seconds(5);
    EXPECT_EQ(story, "a") << "something was told";
    visit->begin(); // after a level
    engine.seconds(2);
    EXPECT_EQ(story, "ab");
}

TEST_F(LobbyIdleScenarioTest, TheGamesParametersMayForbidPopups) {
    setPopups("NOPOPUPS");
    auto popup = item("a");
    popup->isPopup = true;
    open({popup});
    queue->addIdle(note("b"));
    // Even a long idle time doesn't bring the popup in this mode, while the plain item runs.
    lobby->idle = 100;
    engine.seconds(5);
    EXPECT_EQ(story, "b");
}

TEST_F(LobbyIdleScenarioTest, OrAllowOneToWhoIsIdle) {
    setPopups("somePopups");
    auto first = item("a"), second = item("b");
    first->isPopup = second->isPopup = true;
    open({first, second});
    // The limit is 30: at 29 nothing comes, at 30 the first popup does.
    lobby->idle = 29;
    engine.seconds(3);
    EXPECT_EQ(story, "");
    lobby->idle = 30;
    engine.seconds(3);
    first->end();
    engine.seconds(5);
    // The idle time is still 30, yet the second popup stays away: one was allowed and it has been
    // used.
    EXPECT_EQ(story, "a");
    // Applying the mode's settings allows another popup and, as it isn't the first any more, an
    // idle time of 10 is enough.
    queue->setSomePopupsModeSettings();
    lobby->idle = 10;
    engine.seconds(3);
    EXPECT_EQ(story, "ab");
}

}

TEST_F(LobbyIdleScenarioTest, afterALostLevelOnlyAnOfferComesAndNotAtOnce) {
    auto levels = std::make_shared<LobbyToInGamePasser>();
    ComponentProvider::registerComponent<LobbyToInGamePasser>(levels);
    auto add = [&](const char* name, LobbyTurn turn) {
        auto action = [this, name](const Action<>& done) {
            story += name;
            done();
        };
        queue->addIdle(std::make_shared<AsyncScenarioItem>(turn, AsyncScenarioItem::alwaysTrue, action));
    };
    // Losing a level and leaving it are treated alike, so both events go through the same steps.
    for (auto& lost : {LevelLost::eventName, LevelLeft::eventName}) {
        story.clear();
        lobby->idle = 0;
        // The outcome is reported before the queue opens, so the lobby starts out as one that
        // follows a loss.
        levels->onNext(lost, nullptr);
        open();
        add("b", LobbyTurn::Begins);
        add("o", LobbyTurn::Offer);
        add("e", LobbyTurn::Earned);
        engine.seconds(5);
        // With no idle time only the earned thing comes. The offer waits for the pause, and what
        // begins is held back altogether.
        EXPECT_EQ(story, "e");
        // The pause is reached exactly, which is enough for the offer but doesn't release "b".
        lobby->idle = Visit::pauseAfterLoss;
        engine.seconds(5);
        EXPECT_EQ(story, "eo");
        // Clearing the lost level and beginning the visit anew takes away the restraint, and the
        // item that was still waiting in the queue runs.
        levels->reset();
        Visit::instance()->begin();
        engine.seconds(5);
        EXPECT_EQ(story, "eob");
        // The queue of this round must be gone before the next one opens, as both would write to
        // the same story.
        destroy(queue->node());
        engine.frames(2);
    }
}

}
