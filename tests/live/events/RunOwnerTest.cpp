// A live event's run is what its stored progress says, whoever stored that and whatever the calendar becomes.
#include "core/json/JSON.h"
#include "data/parameters/GameParameters.h"
#include "data/userdata/DelayedChanges.h"
#include "engine/base/Files.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "live/events/battlepass/BattlePassEvent.h"
#include "live/events/cascade/CascadeSinglePlayerEvent.h"
#include "live/events/episodes/EpisodesEvent.h"
#include "tests/live/events/StallPlay.h"

namespace game {

class RunOwnerTest : public testing::Test {
protected:
    ~RunOwnerTest() override { std::filesystem::remove_all(folder); }

    static std::string pref(const std::string& name) { return D::i<IPersistentPrefs>()->getString(name, ""); }
    static void setPref(const std::string& name, const std::string& text) {
        D::i<IPersistentPrefs>()->setString(name, text);
    }
    static bool winEpisode(EventPlay& play, const char* feast) {
        auto event = play.event<EpisodesEvent>(feast);
        for (int i = 0; i < 40 && !event->isReallyActivated(); ++i) play.engine.seconds(0.25);
        for (int i = 0; i < event->maxProgress(); ++i) {
            event->onFirstMove();
            event->onLevelWon();
        }
        return event->completeEpisode() != nullptr;
    }
    static auto beginAnew(EventPlay& play, const char* name) {
        auto event = play.event<SinglePlayerEventWithSubTargets>(name);
        D::i<SinglePlayerEventManager>()->tryDeactivateEvent(event);
        D::i<SinglePlayerEventManager>()->debugActivateEvent(event,
                                                             DateTimeProvider::now() + std::chrono::days(3));
        play.engine.seconds(2);
        return event;
    }

    const std::filesystem::path folder = testing::TempDir() + "owner-" + std::to_string(getpid());
};

TEST_F(RunOwnerTest, aFeastGivesItsGiftsEachYearHoweverOftenTheGameIsStarted) {
    for (const char* year : {"2026", "2027"}) {
        SCOPED_TRACE(year);
        for (const char* day : {"-12-21 12:00", "-12-22 13:00", "-12-23 13:00"}) {
            EventPlay play(folder, (year + std::string(day)).c_str(), 60);
            EXPECT_TRUE(winEpisode(play, "christmas")) << day;
            play.engine.seconds(1);
        }
        EventPlay play(folder, year == std::string("2026") ? "2027-01-20 12:00" : "2028-01-20 12:00", 60);
        play.windows(20);
        EXPECT_FALSE(play.event("christmas")->isActive());
        play.engine.seconds(1);
    }
}

// Before runs were shared the feast kept the day of its beginning under the same name.
TEST_F(RunOwnerTest, aFeastGoesOnThoughAnOlderGameHasStoredIt) {
    {
        EventPlay play(folder, "2026-12-21 12:00", 60);
        EXPECT_TRUE(winEpisode(play, "christmas"));
        JSONNode progress = JSONNode::parse(pref("christmasProgress"));
        progress.add("run", "2026-12-20");
        setPref("christmasProgress", progress.toString());
        play.engine.seconds(0.2);
        ASSERT_EQ(JSONNode::parse(pref("christmasProgress"))["run"].value(), "2026-12-20");
    }
    EventPlay play(folder, "2026-12-22 13:00", 60);
    auto feast = play.event<EpisodesEvent>("christmas");
    EXPECT_TRUE(feast->isActive());
    EXPECT_FALSE(feast->isFinished());
    EXPECT_EQ(feast->doneInRun(), 1);
    EXPECT_TRUE(winEpisode(play, "christmas"));
}

// The other device's progress has come while the events weren't there.
TEST_F(RunOwnerTest, whatAnotherDeviceHasFinishedIsntTakenUpAgain) {
    std::string finished;
    {
        EventPlay phone(folder / "phone", "2027-02-25 12:00", 60);
        auto event = beginAnew(phone, "cocktail");
        event->debugSetProgress(event->maxProgress());
        D::i<SinglePlayerEventManager>()->tryDeactivateEvent(event);
        finished = pref("cocktailProgress");
    }
    {
        EventPlay tablet(folder / "tablet", "2027-02-26 12:00", 60);
        beginAnew(tablet, "cocktail");
        setPref("cocktailProgress", finished);
        tablet.engine.seconds(1);
    }
    EventPlay tablet(folder / "tablet", "2027-03-10 12:00", 60);
    auto event = tablet.event<SinglePlayerEventWithSubTargets>("cocktail");
    EXPECT_FALSE(event->isActive());
    D::i<SinglePlayerEventManager>()->tryActivateEvent(event, at("2027-03-20 12:00"), at("2027-03-10 10:00"));
    EXPECT_TRUE(event->isActive());
    EXPECT_EQ(event->levelsProgress(), 0);
    EXPECT_EQ(event->lastRewardedLevel(), -1);
}

TEST_F(RunOwnerTest, whatAnotherDeviceWasPaidIsntDueAgain) {
    std::string further;
    {
        EventPlay phone(folder / "phone", "2027-02-25 12:00", 60);
        auto event = beginAnew(phone, "puzzle");
        event->setLevelsProgress(event->subRewards[0].levelProgress);
        ASSERT_TRUE(event->receiveCurrentReward());
        further = pref("puzzleProgress");
    }
    {
        EventPlay tablet(folder / "tablet", "2027-02-25 13:00", 60);
        beginAnew(tablet, "puzzle");
        setPref("puzzleProgress", further);
        tablet.engine.seconds(1);
    }
    EventPlay tablet(folder / "tablet", "2027-02-25 14:00", 60);
    auto event = tablet.event<SinglePlayerEventWithSubTargets>("puzzle");
    ASSERT_TRUE(event->isActive());
    EXPECT_EQ(event->levelsProgress(), event->subRewards[0].levelProgress);
    EXPECT_FALSE(event->needToReward());
}

// The game ends between the payment and the end of its window.
TEST_F(RunOwnerTest, whatWasPaidStaysSoThoughTheGameEndsAtOnce) {
    {
        EventPlay play(folder, "2027-02-05 12:00", 60);
        auto list = play.event<CascadeSinglePlayerEvent>("cascadeFirst");
        D::i<SinglePlayerEventManager>()->tryDeactivateEvent(list);
        D::i<SinglePlayerEventManager>()->debugActivateEvent(list, at("2027-02-08 12:00"));
        play.windows(6);
        list->setLevelsProgress(1);
        ASSERT_TRUE(list->needToReward());
        list->showProgress({});
        play.engine.seconds(1.5);
        auto popup = PopupManager::instance()->activePopup();
        ASSERT_TRUE(popup);
        if (auto take = popup->node()->at("Panel/Take")) Input::simulate().tap(take);
        for (int i = 0; i < 40 && list->needToReward(); ++i) play.engine.seconds(0.05);
        ASSERT_FALSE(list->needToReward()) << popup->node()->name;
        play.engine.seconds(0.1);
    }
    EventPlay play(folder, "2027-02-05 13:00", 60);
    auto list = play.event<CascadeSinglePlayerEvent>("cascadeFirst");
    ASSERT_TRUE(list->isActive());
    EXPECT_EQ(list->lastRewardedLevel(), 1);
}

// An older game kept all earlier runs in each other: after some weeks they were longer than a server takes.
TEST_F(RunOwnerTest, whatAnOlderGameHasStoredOfManyRunsIsShortWithTheNextStart) {
    {
        EventPlay play(folder, "2027-02-25 12:00", 60);
        beginAnew(play, "puzzle")->setLevelsProgress(2);
        JSONNode progress = JSONNode::parse(pref("puzzleProgress"));
        progress["run"].remove("others");
        for (std::string earlier = progress.toString(); earlier.size() < 1'000'000;
             earlier = progress.toString())
            progress["run"]["earlier"] = earlier;
        setPref("puzzleProgress", progress.toString());
        play.engine.seconds(1);
    }
    EventPlay play(folder, "2027-02-25 13:00", 60);
    EXPECT_LT(pref("puzzleProgress").size(), 5000u);
    EXPECT_EQ(play.event("puzzle")->levelsProgress(), 2);
}

TEST_F(RunOwnerTest, aRunThatBeganInATalkThatWasBrokenOffIsThereAllTheSame) {
    {
        EventPlay play(folder, "2027-02-25 12:00", 60);
        auto event = beginAnew(play, "puzzle");
        event->debugSetProgress(event->maxProgress());
        D::i<SinglePlayerEventManager>()->tryDeactivateEvent(event);
        Lock talk = D::i<DelayedChanges>()->lock();
        D::i<SinglePlayerEventManager>()->debugActivateEvent(event, at("2027-03-01 12:00"));
        D::i<DelayedChanges>()->cancel();
        talk.release();
        play.visit();
        play.engine.seconds(1);
    }
    EventPlay play(folder, "2027-02-25 13:00", 60);
    auto event = play.event<SinglePlayerEventWithSubTargets>("puzzle");
    EXPECT_EQ(event->levelsProgress(), 0);
    EXPECT_EQ(event->lastRewardedLevel(), -1);
    EXPECT_EQ(event->endDateTime(), at("2027-03-01 12:00"));
}

TEST_F(RunOwnerTest, aListComesOnceInItsDaysAlsoWhenSecondsSince1970NeedMoreRoom) {
    EventPlay play(folder, "2039-02-14 12:00", 60);
    for (const char* name : {"cascadeFirst", "cascade"}) beginAnew(play, name);
    auto list = play.event("cascade");
    D::i<SinglePlayerEventManager>()->tryDeactivateEvent(list);
    EXPECT_FALSE(list->isActive());
    EXPECT_FALSE(list->whyIsNotReadyLog().empty());
}

TEST_F(RunOwnerTest, aVoyageThatIsUnderWayKeepsItsEndWhenTheCalendarMoves) {
    DateTime end;
    {
        EventPlay play(folder, "2027-02-11 15:00", 60);
        auto voyage = play.event("battlePass");
        ASSERT_TRUE(voyage->isActive());
        end = voyage->endDateTime();
        play.engine.seconds(1);
    }
    auto file = folder / GameParameters::filename;
    JSONNode parameters = JSONNode::parse(Files::read(file).value_or("{}"));
    parameters["singlePlayerEventsCalendar"]["zeroDay"] = "2024-01-08 00:00:00";
    Files::replace(file, parameters.toString());
    EventPlay play(folder, "2027-02-11 17:00", 60);
    EXPECT_TRUE(play.event("battlePass")->isActive());
    EXPECT_EQ(play.event("battlePass")->endDateTime(), end);
}

TEST_F(RunOwnerTest, whatTwoDevicesHaveDoneStaysWhenTheCalendarMoves) {
    {
        EventPlay play(folder, "2027-02-26 12:00", 60);
        auto event = play.event("cocktail");
        ASSERT_TRUE(event->isActive());
        event->setLevelsProgress(2);
        JSONNode progress = JSONNode::parse(pref("cocktailProgress"));
        progress["run"]["devices"]["tablet"] = JSONNode::parse(R"({"changes": "2", "levels": "3"})");
        setPref("cocktailProgress", progress.toString());
        play.engine.seconds(1);
    }
    auto file = folder / GameParameters::filename;
    JSONNode parameters = JSONNode::parse(Files::read(file).value_or("{}"));
    for (auto& row : parameters["singlePlayerEventsCalendar"]["events"].childs())
        if (row["name"].value() == "cocktail") row["end"] = "7 12:00:00";
    Files::replace(file, parameters.toString());
    EventPlay play(folder, "2027-02-26 13:00", 60);
    EXPECT_EQ(play.event("cocktail")->endDateTime(), at("2027-03-01 12:00"));
    EXPECT_EQ(play.event("cocktail")->levelsProgress(), 5);
}

}
