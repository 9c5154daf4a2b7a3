// The sky race in the whole game: who is how high after which time, and who gets a chest.
#include "core/eventbus/GameEvents.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "goods/claims/PlayerWallet.h"
#include "live/events/skyrace/SkyRaceController.h"
#include "live/events/skyrace/SkyRaceMainPopup.h"
#include "live/events/skyrace/SkyRaceUserViewController.h"
#include "lobby/scenarios/Visit.h"
#include "tests/support/EventPlay.h"
#include "ui/popups/PopupManager.h"

namespace game {

namespace {

class SkyRaceTest : public testing::Test {
protected:
    ~SkyRaceTest() override { std::filesystem::remove_all(folder); }

    class Play : public EventPlay {
    public:
        Play(const std::filesystem::path& folder, const char* time) : EventPlay(folder, time, 45) {
            Device::facts().online = true;
            engine.seconds(0.5);
        }
        Ref<SkyRaceController> race() const { return D::i<SkyRaceController>(); }
        Ref<SkyRaceEvent> event() const { return race()->raceEvent; }
        void win(int levels) const {
            for (int i = 0; i < levels; ++i) notify(LevelWon());
        }
        void pass(std::chrono::seconds time) {
            DateTimeProvider::setNow(DateTimeProvider::now() + time);
            engine.seconds(2.5); // timers count real seconds
        }
        void tap(const Ref<SceneNode>& node) {
            Input::simulate().tap(node);
            engine.seconds(1.5);
        }
        std::vector<int> scores() const {
            std::vector<int> all;
            for (auto& racer : race()->curPlayersData()) all.push_back(racer->playerScore());
            return all;
        }
    };

    static int gold() { return PlayerWallet::of("gold")->value(); }
    static constexpr const char* thursday = "2027-02-04 12:00";

    const std::filesystem::path folder = testing::TempDir() + "skyrace-" + std::to_string(getpid());
};

}

TEST_F(SkyRaceTest, theFasterWinsTheBetterChest) {
    using std::chrono::hours;
    struct Pace {
        int levelsADay, place, chest;
    };
    Play play(folder, thursday);
    ASSERT_TRUE(play.event()->isActive());
    for (auto [levelsADay, place, chest] : {Pace{15, 0, 250}, Pace{8, 1, 150}, Pace{5, 2, 80}}) {
        SCOPED_TRACE(levelsADay);
        DateTimeProvider::setNow(at(thursday));
        D::i<SinglePlayerEventManager>()->debugActivateEvent(play.event(), at("2027-02-08 10:00"));
        play.engine.seconds(0.5);
        play.race()->grantEventAccess();
        for (int won = 0; won < 15;) {
            for (int today = 0; today < levelsADay && won < 15; ++today, ++won) {
                play.pass(std::chrono::minutes(20));
                play.win(1);
            }
            if (won < 15) play.pass(hours(24) - std::chrono::minutes(20 * levelsADay));
        }
        auto& player = play.race()->curUserData();
        ASSERT_TRUE(player);
        EXPECT_EQ(player->playerPlace, place);
        ASSERT_TRUE(play.race()->dueReward());
        int before = gold();
        EXPECT_TRUE(Claims::pay(*play.race()->dueReward(), play.race()->rewardClaim()));
        EXPECT_EQ(gold(), before + chest);
        EXPECT_FALSE(play.race()->dueReward());
        Claims::forget("skyRace."); // the next race begins on the same day
        D::i<SinglePlayerEventManager>()->debugDeactivateEvent(play.event());
        EXPECT_FALSE(play.event()->isActive());
    }
}

TEST_F(SkyRaceTest, animalsFlyOnWhileTheGameIsClosedAndThreeOfThemEndTheRace) {
    std::vector<std::string> names;
    auto namesIn = [](const Play& play) {
        std::vector<std::string> names;
        for (auto& racer : play.race()->curPlayersData()) names.push_back(racer->playerName);
        return names;
    };
    {
        Play play(folder, thursday);
        play.race()->grantEventAccess();
        EXPECT_EQ(play.scores(), (std::vector{0, 0, 0, 0, 0}));
        play.win(2);
        names = namesIn(play);
        EXPECT_EQ(std::set(names.begin(), names.end()).size(), 5u) << "two have the same name";
        play.engine.seconds(1);
    }
    {
        Play play(folder, "2027-02-05 09:00"); // 21 hours
        EXPECT_EQ(play.scores(), (std::vector{15, 6, 4, 12, 2}));
        EXPECT_EQ(namesIn(play), names);
        EXPECT_EQ(play.race()->curUserData()->playerPlace, 4);
        EXPECT_FALSE(play.event()->isFinished());
        DateTimeProvider::setNow(at("2027-02-04 11:00")); // who sets the clock back finds nobody gone
        play.engine.seconds(1);
    }
    {
        Play play(folder, "2027-02-07 12:01"); // 72 hours: all have arrived
        EXPECT_TRUE(play.event()->isFinished());
        EXPECT_FALSE(play.race()->dueReward());
        for (int i = 0; i < 20 && !PopupManager::instance()->activePopup(); ++i) play.engine.seconds(0.5);
        auto window = PopupManager::instance()->activePopup().as<SkyRaceMainPopup>();
        ASSERT_TRUE(window) << "the player sees how it ended";
        EXPECT_TRUE(window->completedDescription->isActive());
        play.engine.seconds(1);
        play.tap(window->completedButton);
        play.engine.seconds(2);
        EXPECT_FALSE(play.event()->isActive());
        EXPECT_FALSE(play.race()->curUserData());
    }
}

TEST_F(SkyRaceTest, itOpensByItselfOnceADayAfterAWonLevelAndInTheClouds) {
    Play play(folder, thursday);
    play.race()->grantEventAccess();
    for (auto [levels, comes] : {std::pair{0, false}, {1, true}, {1, false}, {13, true}}) {
        play.win(levels);
        Visit::instance()->begin();                     // another visit
        Visit::instance()->allow(levels == 13 ? 0 : 1); // what was earned needs no place
        SceneLoaderManager::instance()->loadScene("Lobby");
        bool hasCome = false;
        for (int i = 0; i < 8 && !hasCome; ++i) {
            play.engine.seconds(1);
            hasCome |= bool(PopupManager::instance()->activePopup().as<SkyRaceMainPopup>());
            PopupManager::instance()->closeActivePopup();
        }
        EXPECT_EQ(hasCome, comes) << levels;
    }
}

TEST_F(SkyRaceTest, theChestIsOpenedOnceAndEndsTheRace) {
    Play play(folder, thursday);
    play.race()->grantEventAccess();
    play.win(15);
    int before = gold();
    for (int i = 0; i < 8; ++i) { // windows that come by themselves
        play.engine.seconds(1);
        PopupManager::instance()->closeActivePopup();
    }
    play.event()->showProgressExternal();
    play.engine.seconds(2.5);
    auto window = PopupManager::instance()->activePopup().as<SkyRaceMainPopup>();
    ASSERT_TRUE(window);
    auto rows = window->node()->allInChildren<SkyRaceUserViewController>();
    auto own =
        std::ranges::find_if(rows, [](auto& row) { return row->player() && row->player()->isCurUser; });
    ASSERT_NE(own, rows.end());
    play.tap((*own)->finishRewardView->node());
    window->onCloseButton();
    play.engine.seconds(1);
    ASSERT_TRUE(PopupManager::instance()->activePopup()) << "nobody leaves without his chest";
    play.tap(window->finishRewardsProvider->mainReceiveRewardButton->node());
    EXPECT_EQ(gold(), before);
    auto take = window->finishRewardsProvider->fakeRewardPopup->popupCloseButton;
    take->onClick.raise();
    take->onClick.raise();
    play.engine.seconds(6);
    EXPECT_EQ(gold(), before + 250);
    EXPECT_FALSE(play.event()->isActive());
}

TEST_F(SkyRaceTest, aChestThatWasLeftIsGivenWhenTimeIsUp) {
    int before = 0;
    {
        Play play(folder, thursday);
        ASSERT_TRUE(play.event()->isActive());
        play.race()->grantEventAccess();
        play.win(15);
        EXPECT_TRUE(play.race()->dueReward());
        before = gold();
        play.engine.seconds(1);
    }
    for (int visit = 0; visit < 2; ++visit) {
        Play play(folder, "2027-02-09 12:00");
        for (int i = 0; i < 20 && (i < 2 || play.event()->isActive()); ++i) {
            play.engine.seconds(1);
            PopupManager::instance()->closeActivePopup();
        }
        EXPECT_EQ(gold(), before + 250);
        EXPECT_FALSE(play.event()->isActive());
        play.engine.seconds(1);
    }
}

TEST_F(SkyRaceTest, withoutANetworkThereIsNoWind) {
    Play play(folder, thursday);
    Device::facts().online = false;
    play.race()->grantEventAccess();
    EXPECT_FALSE(play.event()->isEventAccepted());
    Device::facts().online = true;
    play.race()->grantEventAccess();
    play.win(1);
    Device::facts().online = false;
    play.win(1);
    EXPECT_EQ(play.event()->levelsProgress(), 1);

    play.race()->debugLetFly(std::chrono::hours(73));
    EXPECT_FALSE(play.event()->isFinished()) << "it is lost, but nobody can know";
    Device::facts().online = true;
    play.engine.seconds(0.5);
    EXPECT_TRUE(play.event()->isFinished());
}

}
