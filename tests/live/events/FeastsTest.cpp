// The feasts in the whole game: boots that fill, pumpkins that burn down, and gifts that come once.
#include "app/scenes/SceneLoaderManager.h"
#include "core/acts/Act.h"
#include "core/eventbus/GameEvents.h"
#include "core/ports/ILobbyCycleController.h"
#include "core/ports/INotificationManager.h"
#include "core/steplets/DateTimeProvider.h"
#include "engine/scene/Scenes.h"
#include "goods/claims/PlayerWallet.h"
#include "level/Events.h"
#include "level/session/IGameSceneLoader.h"
#include "live/events/episodes/EpisodesEvent.h"
#include "live/events/framework/SinglePlayerEventManager.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "presentation/popups/LevelTargetsPopup.h"
#include "tests/support/EventPlay.h"
#include "tests/support/PlannedReminder.h"
#include "tests/support/QuietStory.h"
#include "tests/support/TestGame.h"
#include "ui/popups/PopupManager.h"
#include "ui/sound/SceneMusicContainer.h"
#include "ui/widgets/TrackingResourceView.h"

namespace game {

namespace {

// Plays the feasts, whose episodes are boots or pumpkins that take three won levels each. The
// constructor starts the game at a given time in a folder that can be used again, which stands for
// a killed and restarted game. A test then gets its feast with begun, wins levels with win, and
// collects the gift with completeEpisode or lets a window do it, after which a cool-down may run
// until the next episode. Time is moved by setting the clock and then running the engine, so that
// the timers notice.
class Play {
public:
    Play(const std::filesystem::path& folder, const char* time, bool opensLobbyAnew = true)
        : engine(options(folder)) {
        Act::of({"won", "24"})->begin();
        DateTimeProvider::load(); // that of another player is forgotten
        DateTimeProvider::setNow(at(time));
        Scenes::load("Preloader");
        for (int i = 0; i < 60 && !D::i<SinglePlayerEventManager>(); ++i) engine.seconds(0.5);
        engine.seconds(3);
        breakOffTalk();
        if (opensLobbyAnew) visit();
    }
    static Options options(const std::filesystem::path& folder) {
        Options options = TestGame::withContent();
        options.data = folder;
        return options;
    }
    void visit() {
        SceneLoaderManager::instance()->sceneLoaded.raise();
        engine.seconds(0.5);
    }
    // Looks at the condition before each of at most 30 rounds of a second. It doesn't report when
    // the condition is never met, so callers check the result themselves.
    void closeWindowsUntil(const std::function<bool()>& isDone) {
        for (int i = 0; i < 30 && !isDone(); ++i) {
            breakOffTalk();
            PopupManager::instance()->closeActivePopup();
            engine.seconds(1);
        }
    }
    static Ref<EpisodesEvent> feast(const char* name) {
        return D::i<SinglePlayerEventManager>()->getEventByName(name).as<EpisodesEvent>();
    }
    // Waits up to 40 * 0.25 = 10 seconds and then gives the feast even if it hasn't begun.
    Ref<EpisodesEvent> begun(const char* name) {
        for (int i = 0; i < 40 && !feast(name)->isReallyActivated(); ++i) engine.seconds(0.25);
        return feast(name);
    }
    // Calls the feast directly, without a level scene. The first move puts the progress at stake
    // and the win brings it back with one more, so both calls are needed, in this order.
    static void win(const Ref<EpisodesEvent>& feast, int levels) {
        for (int i = 0; i < levels; ++i) {
            feast->onFirstMove();
            feast->onLevelWon();
        }
    }
    void goTo(const char* time) {
        DateTimeProvider::setNow(at(time));
        // The timers get two seconds to notice the new time before the lobby opens, so the visit
        // finds episodes that have already changed.
        engine.seconds(2);
        visit();
    }

    TestGame engine;
};

int gold() { return PlayerWallet::of("gold")->value(); }

class FeastsTest : public testing::Test {
protected:
    ~FeastsTest() override { std::filesystem::remove_all(folder); }
    const std::filesystem::path folder = testing::TempDir() + "feasts-" + std::to_string(getpid());
};

}

// Three games in one folder: the first is killed after the third win, the second collects the gift
// once, and the third waits for noon.
TEST_F(FeastsTest, aBootIsFilledOnceAndTheNextOneWaitsUntilNoon) {
    int wallet = 0;
    {
        Play play(folder, "2026-12-25 10:00");
        auto feast = play.begun("christmas");
        ASSERT_TRUE(feast->isReallyActivated());
        EXPECT_EQ(feast->endDateTime(), at("2027-01-10 00:00"));
        EXPECT_EQ(feast->maxProgress(), 3);
        // The lock has to be held by a variable until the end of the block. Otherwise the island
        // could show the won boot and pay for it before the game is killed.
        Lock still = ILobbyCycleController::holdLobby(); // it shows nothing before the kill
        play.win(feast, 2);
        EXPECT_EQ(feast->levelsProgress(), 2);
        feast->onFirstMove(); // killed in the third level, or it is lost
        // The first move takes the two lamps away at once and keeps them at stake. A game killed
        // in the level thus can't save them, while a win would give them back.
        EXPECT_EQ(feast->levelsProgress(), 0);
        EXPECT_EQ(feast->atStake(), 2);
        feast->onLevelLost();
        play.win(feast, 3);
        // Read before the gift is collected, so it is what both later games are compared with.
        wallet = gold();
        play.engine.seconds(1); // killed before the island has shown it
    }
    {
        Play play(folder, "2026-12-25 10:30");
        auto feast = play.begun("christmas");
        EXPECT_TRUE(feast->isEpisodeWon());
        EXPECT_TRUE(feast->completeEpisode()); // as its window does
        EXPECT_EQ(feast->currentEpisodeIndex(), 1);
        EXPECT_EQ(gold(), wallet + 30);
        // A second call must be refused, or the gift would be paid twice.
        EXPECT_FALSE(feast->completeEpisode());
        EXPECT_FALSE(feast->isFinished());
        EXPECT_TRUE(feast->isCoolDown());
        // From 10:30 until noon there are 90 minutes, and the reminder is planned for the moment
        // the next boot opens.
        EXPECT_NEAR(double(D::i<INotificationManager>()->getNotification("christmas_opens")->delay), 90 * 60,
                    60);
        play.engine.seconds(1);
    }
    Play play(folder, "2026-12-25 11:59");
    auto feast = play.begun("christmas");
    EXPECT_EQ(gold(), wallet + 30);
    EXPECT_TRUE(feast->isCoolDown());
    play.goTo("2026-12-25 12:01");
    EXPECT_FALSE(feast->isCoolDown());
    EXPECT_EQ(feast->levelsProgress(), 0);
    // A boot has three levels, so the second one begins with the fourth.
    EXPECT_EQ(feast->currentLevel()->name(), "christmas/4");
}

TEST_F(FeastsTest, whoClosesTheWindowAtOnceHasTheGiftCountedAllTheSame) {
    Play play(folder, "2026-12-25 10:00");
    auto feast = play.begun("christmas");
    auto popups = PopupManager::instance();
    // Windows left over from the start would stand before the one of the feast, so they are closed
    // first.
    play.closeWindowsUntil([&] { return !popups->isPopupOpenedOrOpening(); });
    Lock still = ILobbyCycleController::holdLobby(); // the island would open it, too
    play.win(feast, 3);
    feast->openMainPopup();
    while (!popups->isPopupActive(feast->mainPopupName)) play.engine.frames(1);
    // Two frames after the window has opened its gift is still being counted, and that is when it
    // is closed. No counter may stay frozen at its old value afterwards.
    play.engine.frames(2);
    popups->activePopup()->onCloseButton();
    play.engine.seconds(2);
    EXPECT_FALSE(popups->isPopupOpenedOrOpening());
    for (auto& counter : Scenes::findAll<TrackingResourceView>())
        EXPECT_FALSE(counter->isFrozen()) << counter->resourceName;
}

TEST_F(FeastsTest, whoLooksAtTheIslandSeesTheNextBootOpen) {
    {
        Play play(folder, "2026-12-25 10:00");
        auto feast = play.begun("christmas");
        play.win(feast, 3);
        feast->completeEpisode();
        play.engine.seconds(1);
    }
    // The lobby isn't opened anew, as that could bring the feast up to date. The running timer
    // alone has to end the wait.
    Play play(folder, "2026-12-25 11:58", false);
    auto feast = play.begun("christmas");
    EXPECT_TRUE(feast->isCoolDown());
    EXPECT_TRUE(feast->episodeTimer()->isActive());
    // 120 frames of one second lead from 11:58 past noon, with the seconds of the start on top.
    play.engine.frames(120, 1);
    EXPECT_FALSE(feast->isCoolDown());
}

// Whatever part of a second has passed when the count begins.
TEST_F(FeastsTest, eachWaitEndsWhileThePlayerLooks) {
    for (auto [name, time] :
         {std::pair("christmas", "2026-12-25 10:00"), {"halloween", "2027-10-24 10:00"}}) {
        std::filesystem::remove_all(folder);
        Play play(folder, time);
        auto feast = play.begun(name);
        for (int episode = 1; episode < feast->episodesAmount(); ++episode) {
            play.win(feast, 3);
            ASSERT_TRUE(feast->completeEpisode());
            // A fifth of a second shifts the wait against the full seconds.
            play.engine.frames(1, 0.2);
            // The rest is cut to whole seconds, and the clock then jumps to about 30 seconds
            // before the end. 80 frames of 0.34 make 27.2 seconds, so the wait still holds; 20
            // more make 34, so it must be over.
            int left = int(feast->episodeTimer()->timeToStop());
            DateTimeProvider::setNow(DateTimeProvider::now() + std::chrono::seconds(left - 30));
            play.engine.frames(80, 0.34);
            EXPECT_TRUE(feast->isCoolDown()) << name << episode;
            play.engine.frames(20, 0.34);
            EXPECT_FALSE(feast->isCoolDown()) << name << episode;
        }
    }
}

TEST_F(FeastsTest, bootsOpenAtNoonsButAllInTheLastAfternoon) {
    const struct {
        const char *begun, *opens; // null: at once
    } cases[]{{"2026-12-25 16:00", "2026-12-26 12:00"},
              {"2026-12-25 12:00", "2026-12-26 12:00"},
              {"2027-01-09 15:00", nullptr}};
    for (auto& one : cases) {
        SCOPED_TRACE(one.begun);
        std::filesystem::remove_all(folder);
        Play play(folder, one.begun);
        auto feast = play.begun("christmas");
        // Without a window the lobby has to complete the episode by itself, which the index and
        // the gold below show.
        feast->mainPopupName = ""; // a window that can't open keeps nothing back
        int wallet = gold();
        play.win(feast, 3);
        play.visit();
        play.closeWindowsUntil([&] { return feast->currentEpisodeIndex() > 0; });
        EXPECT_EQ(feast->currentEpisodeIndex(), 1);
        EXPECT_EQ(gold(), wallet + 30);
        EXPECT_EQ(feast->isCoolDown(), one.opens != nullptr);
        if (one.opens) {
            double wait = std::chrono::duration<double>(at(one.opens) - DateTimeProvider::now()).count();
            EXPECT_NEAR(feast->episodeTimer()->timeToStop(), wait, 2);
            // One boot won at 16:00 waits 20 hours. With the clock a year back, a wait kept as a
            // date would grow by that year; it may only be as long as before, with two seconds of
            // tolerance.
            play.goTo("2025-12-25 10:00"); // the clock is set back: no longer wait than it was
            EXPECT_LE(feast->episodeTimer()->timeToStop(), wait + 2);
        }
    }
}

TEST_F(FeastsTest, theLastPictureStaysUntilTheFeastIsOver) {
    Play play(folder, "2027-01-09 15:00");
    auto feast = play.begun("christmas");
    int wallet = gold();
    // In the last afternoon there is no wait between boots, so all six can be won in a row. Their
    // gold makes 30 + 30 + 30 + 150 = 240, which means that some boots give other things.
    for (int boot = 0; boot < 6; ++boot) {
        ASSERT_TRUE(feast->currentLevel());
        play.win(feast, 3);
        EXPECT_TRUE(feast->completeEpisode());
    }
    EXPECT_EQ(gold(), wallet + 30 + 30 + 30 + 150);
    EXPECT_FALSE(feast->unfinishedLevelsExists());
    // Having no levels left isn't the end: the feast stays active until its own end at midnight,
    // and only then does it go.
    EXPECT_FALSE(feast->isFinished());
    play.visit();
    EXPECT_TRUE(feast->isActive());
    play.goTo("2027-01-10 00:01");
    play.closeWindowsUntil([&] { return !feast->isActive(); });
    EXPECT_FALSE(feast->isActive());
}

TEST_F(FeastsTest, whoStaysAwayForAWeekHasMissedOnePumpkin) {
    Play play(folder, "2027-10-24 10:00");
    auto feast = play.begun("halloween");
    ASSERT_TRUE(feast->isReallyActivated());
    play.win(feast, 1);
    // 47 hours after the start the pumpkin still burns and keeps its one lamp.
    play.goTo("2027-10-26 09:00");
    EXPECT_EQ(feast->levelsProgress(), 1);
    play.goTo("2027-11-01 10:00");
    // Eight days would have been enough for several pumpkins, but the index moves by one only. The
    // new pumpkin starts when the player is back, with no progress and no wait.
    EXPECT_EQ(feast->currentEpisodeIndex(), 1);
    EXPECT_EQ(feast->levelsProgress(), 0);
    EXPECT_EQ(feast->doneInRun(), 0);
    EXPECT_FALSE(feast->isCoolDown());
    play.win(feast, 3);
    EXPECT_TRUE(feast->completeEpisode());
    EXPECT_TRUE(feast->isCoolDown());
    // Pumpkins wait for four hours after a win, not for noon as the boots do.
    EXPECT_NEAR(feast->episodeTimer()->timeToStop(), 4 * 3600, 2);
}

// The window before its level goes, and a level that is loading is played in time.
TEST_F(FeastsTest, aPumpkinBurnsDownBeforeItsLevelBeginsOrNotAtAll) {
    Play play(folder, "2027-10-24 10:00");
    auto feast = play.begun("halloween");
    auto popups = PopupManager::instance();
    play.closeWindowsUntil([&] { return !popups->isPopupOpenedOrOpening(); });
    // Wins two of three levels, sets the clock to about ten seconds before the pumpkin burns down,
    // and opens the window before the third level. The result is null if another window is in
    // front.
    auto openLevel = [&] {
        play.win(feast, 2);
        DateTimeProvider::setNow(DateTimeProvider::now() +
                                 std::chrono::seconds(int(feast->episodeTimer()->timeToStop()) - 10));
        feast->runNextLevel();
        play.engine.seconds(1);
        return popups->activePopup().as<LevelTargetsPopup>();
    };
    ASSERT_TRUE(openLevel());
    // About nine seconds are left, so 14 are enough for the pumpkin to burn down while the window
    // is open.
    play.engine.seconds(14);
    EXPECT_FALSE(popups->isPopupActive(LevelTargetsPopup::blueprintName));
    EXPECT_EQ(feast->currentEpisodeIndex(), 1);
    play.closeWindowsUntil([&] { return !popups->isPopupOpenedOrOpening(); });

    auto window = openLevel();
    ASSERT_TRUE(window);
    window->onPlayButton();
    DateTimeProvider::setNow(DateTimeProvider::now() + std::chrono::minutes(1));
    // The level is already loading when the time runs out. The handlers are called by hand, so
    // that this surely happens before the level starts.
    feast->episodeTimer()->timeOutEvent().raise(feast->episodeTimer().get());
    play.engine.seconds(8);
    ASSERT_EQ(SceneLoaderManager::activeSceneType(), SceneType::InGame);
    notify(LevelStarted{});
    notify(LevelWon{});
    EXPECT_TRUE(feast->isEpisodeWon());
    // The win counts as the third of this pumpkin. Had it burnt down during loading, the index
    // would be 2.
    EXPECT_EQ(feast->currentEpisodeIndex(), 1);
}

TEST_F(FeastsTest, noReminderCallsToAPumpkinOnceHalloweenIsOver) {
    Play play(folder, "2027-11-03 15:00");
    auto feast = play.begun("halloween");
    // Four hours after 15:00 is 19:00, with five hours of the feast left. After 19:30 it is 23:30,
    // half an hour before the end, and no reminder is planned.
    for (auto [time, isReminded] : {std::pair("2027-11-03 15:00", true), {"2027-11-03 19:30", false}}) {
        play.goTo(time);
        play.win(feast, 3);
        ASSERT_TRUE(feast->completeEpisode());
        ASSERT_TRUE(feast->isCoolDown());
        play.engine.seconds(1);
        EXPECT_EQ(minutesUntilReminder("halloween_opens").has_value(), isReminded) << time;
    }
}

TEST_F(FeastsTest, theLastPumpkinBurnsAsLongAsHalloweenAndIsNotMissed) {
    Play play(folder, "2027-11-03 10:00");
    auto feast = play.begun("halloween");
    play.win(feast, 1);
    // From 10:00 until midnight are 14 hours. The end of the feast cuts the time of the pumpkin,
    // which is longer on other days.
    EXPECT_NEAR(feast->episodeTimer()->timeToStop(), 14 * 3600, 5);
    Lock still = ILobbyCycleController::holdLobby(); // the feast isn't taken down yet
    DateTimeProvider::setNow(at("2027-11-04 00:01"));
    // The timer of the pumpkin goes off first. It must not move on to another pumpkin, so the
    // index stays 0 although the only level won was not enough.
    feast->episodeTimer()->timeOutEvent().raise(feast->episodeTimer().get()); // before that of the feast
    play.engine.seconds(2);
    EXPECT_TRUE(feast->isFinished());
    EXPECT_EQ(feast->currentEpisodeIndex(), 0);
}

TEST_F(FeastsTest, onlyItsOwnLevelsPutItsLampsAtStake) {
    Play play(folder, "2026-12-25 10:00");
    auto feast = play.begun("christmas");
    auto isHeard = [](const char* name) {
        for (auto& playlist : Scenes::find<SceneMusicContainer>()->playlists)
            for (auto& track : playlist.tracks)
                if (track->isPlaying() && track->shortName == name) return true;
        return false;
    };
    EXPECT_TRUE(isHeard("christmas")) << "on the island";
    play.win(feast, 2);
    auto levels = RuxaLevelManager::instance();
    // A level can't be loaded at every moment, so it is tried for up to ten seconds. Then up to
    // twenty more pass until the scene is there, and two for its music to begin.
    auto enter = [&](const std::shared_ptr<LvlModel>& level) {
        for (int i = 0; i < 20 && !D::i<IGameSceneLoader>()->loadLevel(level, false); ++i)
            play.engine.seconds(0.5);
        for (int i = 0; i < 40 && SceneLoaderManager::activeSceneType() != SceneType::InGame; ++i)
            play.engine.seconds(0.5);
        play.engine.seconds(2);
    };
    enter(levels->getLastAvailableLevel());
    EXPECT_FALSE(isHeard("christmas"));
    // These go through the event bus, unlike win, which calls the feast itself. So it is the feast
    // that has to tell whose level is being played: losing a common one leaves its two lamps
    // alone.
    notify(LevelStarted{});
    notify(LevelLost{});
    EXPECT_EQ(feast->levelsProgress(), 2);
    D::i<IGameSceneLoader>()->loadLobby();
    play.engine.seconds(4);
    enter(feast->currentLevel());
    EXPECT_TRUE(isHeard("christmas")) << "in its levels";
    notify(LevelStarted{});
    EXPECT_EQ(feast->levelsProgress(), 0);
    EXPECT_EQ(feast->atStake(), 2);
    // Leaving counts as losing: the two lamps at stake are gone and don't come back as progress.
    notify(LevelLeft{});
    EXPECT_EQ(feast->levelsProgress(), 0);
    EXPECT_EQ(feast->atStake(), 0);
}

}
