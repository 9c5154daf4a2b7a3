#include "lobby/scenarios/Visit.h"

#include "core/ports/ILobbyCycleController.h"
#include "core/ports/IPersistentPrefs.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "engine/scene/Time.h"
#include "level/Events.h"
#include "level/session/LobbyToInGamePasser.h"
#include "lobby/ports/ILobbyStory.h"
#include "lobby/scenarios/LobbyIdleScenario.h"
#include "tests/support/TestGame.h"

namespace game {

namespace {

struct StillLobby : Scriptlet, virtual ILobbyCycleController {
    double since = Time::now();
    float idleTime() const override { return float(Time::now() - since); }
    bool isSomethingHappening() const override { return false; }
    void confirmActivityForFrames(int) override {}
    Lock hold() override { return {}; }
};

struct EndingStory : ILobbyStory {
    bool isEnding = false;
    bool isDayEnding() const override { return isEnding; }
};

struct KeptNotes : IPersistentPrefs {
    std::map<std::string, std::string> texts;
    Event<> isThere;
    bool isReady() const override { return true; }
    Event<>& ready() override { return isThere; }
    int getInt(const std::string&, int fallback) const override { return fallback; }
    std::string getString(const std::string& name, const std::string& fallback) const override {
        auto found = texts.find(name);
        return found == texts.end() ? fallback : found->second;
    }
    void setInt(const std::string&, int) override {}
    void setString(const std::string& name, const std::string& value) override { texts[name] = value; }
    int getSum(const std::string&) const override { return 0; }
    void addToSum(const std::string&, int) override {}
};

class VisitTest : public testing::Test {
protected:
    VisitTest() {
        ComponentProvider::registerComponent<LobbyToInGamePasser>(levels);
        ComponentProvider::registerComponent<ILobbyStory>(story);
        ComponentProvider::registerComponent<IPersistentPrefs>(std::make_shared<KeptNotes>());
        visit->make();
    }
    ~VisitTest() override { DateTimeProvider::reset(); }

    // What comes by itself within a quarter of a minute, if one thing of each kind is due: e(arned), p(arcel), t(ournament),
    // b(egins), o(ffer), q(uestion). The island needs so many seconds to find them.
    std::string comes(double search = 0) {
        std::string seen;
        auto scene = SceneNode::create("Island");
        SceneComponentProvider::registerComponent<ILobbyCycleController>(scene->add<StillLobby>());
        auto queue = scene->add<LobbyIdleScenario>();
        auto isFound = [end = Time::now() + search] { return Time::now() >= end; };
        for (auto& [turn, name] : {std::pair{LobbyTurn::Question, 'q'}, std::pair{LobbyTurn::Offer, 'o'},
                                   std::pair{LobbyTurn::Begins, 'b'}, std::pair{LobbyTurn::Tournament, 't'},
                                   std::pair{LobbyTurn::Parcel, 'p'}, std::pair{LobbyTurn::Earned, 'e'}})
            if (name != 'p' || hasParcel)
                queue->addIdle(std::make_shared<AsyncScenarioItem>(turn, isFound,
                                                                   [&, name = name](const Action<>& done) {
                                                                       seen += name;
                                                                       hasParcel &= name != 'p';
                                                                       done();
                                                                   }));
        engine.seconds(15);
        destroy(scene);
        engine.frames(2);
        return seen;
    }
    std::string after(const std::string& result, double search = 0) {
        levels->reset();
        if (!result.empty()) levels->onNext(result, nullptr);
        visit->begin();
        return comes(search);
    }
    static void sleep() { DateTimeProvider::setNow(DateTimeProvider::now() + std::chrono::days(1)); }

    bool hasParcel = true; // until it has come
    TestGame engine;
    std::shared_ptr<LobbyToInGamePasser> levels = std::make_shared<LobbyToInGamePasser>();
    std::shared_ptr<EndingStory> story = std::make_shared<EndingStory>();
    std::shared_ptr<Visit> visit = std::make_shared<Visit>();
};

}

TEST_F(VisitTest, whatComesByItselfDependsOnHowItBegan) {
    EXPECT_EQ(after(""), "ept");
    EXPECT_EQ(after(LevelWon::eventName), "e") << "there were some before";
    EXPECT_EQ(after(LevelWon::eventName), "et");
    EXPECT_EQ(after(LevelLost::eventName), "eo");
    EXPECT_EQ(after(LevelLeft::eventName), "eo");
}

TEST_F(VisitTest, theStarForADaysLastTaskKeepsTheIslandQuietOnce) {
    EXPECT_EQ(after(LevelWon::eventName), "ep");
    story->isEnding = true;
    EXPECT_EQ(after(LevelWon::eventName), "e");
    EXPECT_EQ(after(LevelWon::eventName), "et") << "the player leaves the task alone";
    story->isEnding = false;
    EXPECT_EQ(after(LevelWon::eventName), "e");
    story->isEnding = hasParcel = true;
    EXPECT_EQ(after(LevelWon::eventName), "e") << "of the next day";
    story->isEnding = false;
    after("");
    story->isEnding = true;
    EXPECT_EQ(after(""), "etb") << "the star came long ago";
}

TEST_F(VisitTest, afterTwoWindowsOfWhatWasEarnedOnlyTheParcelComes) {
    auto afterEarned = [&](int windows) {
        hasParcel = true;
        levels->reset();
        visit->begin();
        for (int i = 0; i < windows; ++i) visit->countWindow(LobbyTurn::Earned);
        return comes();
    };
    EXPECT_EQ(afterEarned(1), "ept");
    EXPECT_EQ(afterEarned(2), "ep") << "it is gone tomorrow";
    for (auto& [result, next] : {std::pair{LevelWon::eventName, "ep"}, {LevelLost::eventName, "epo"}}) {
        EXPECT_EQ(afterEarned(3), "e");
        EXPECT_EQ(after(result), next) << "the parcel comes after the next level";
    }
    sleep();
    EXPECT_EQ(afterEarned(2), "ep") << "the others wait for another visit";
}

TEST_F(VisitTest, whatWasLeftAloneIsNoNewsOnThatDay) {
    EXPECT_TRUE(Visit::isNews("rank 7"));
    Visit::noteTold("rank 7");
    Visit::noteTold("collect rrg");
    EXPECT_FALSE(Visit::isNews("rank 7"));
    EXPECT_FALSE(Visit::isNews("collect rrg"));
    EXPECT_TRUE(Visit::isNews("rank 8"));
    sleep();
    EXPECT_TRUE(Visit::isNews("rank 7"));
}

TEST_F(VisitTest, whatTheStoryHasToldSinksIn) {
    after("");
    visit->begin();
    visit->keepQuiet();
    hasParcel = true;
    EXPECT_EQ(comes(), "e");
}

TEST_F(VisitTest, whatHasWaitedSinceAnEarlierDayComesAllTheSame) {
    hasParcel = false;
    EXPECT_EQ(after(LevelLost::eventName), "eo");
    EXPECT_EQ(after(LevelLost::eventName), "eo") << "it waits since this morning";
    sleep();
    EXPECT_EQ(after(LevelLost::eventName, 2), "eto");
    hasParcel = true;
    EXPECT_EQ(after(""), "eptb");
    EXPECT_EQ(after(LevelWon::eventName), "e");
    sleep();
    story->isEnding = true;
    EXPECT_EQ(after(LevelWon::eventName), "et");
    levels->reset();
    visit->begin();
    visit->keepQuiet();
    EXPECT_EQ(comes(), "et");
    story->isEnding = false;
    sleep();
    EXPECT_EQ(after(LevelWon::eventName), "et") << "though there was one before";
}

}
