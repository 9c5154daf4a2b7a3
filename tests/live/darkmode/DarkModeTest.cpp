// The night sky in the game as it ships: from the island there, through its levels, and back.
#include "live/darkmode/DarkMode.h"
#include "core/log/DebugModel.h"
#include "core/ports/IPersistentPrefs.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "goods/claims/PlayerWallet.h"
#include "level/session/FMInGameCycleController.h"
#include "level/session/IGameSceneLoader.h"
#include "live/darkmode/DarkModeController.h"
#include "live/darkmode/DarkModeEventIcon.h"
#include "live/darkmode/DarkModeStartTutorial.h"
#include "lobby/panels/BigPlayButton.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "presentation/popups/FreeBoosterPopup.h"
#include "presentation/popups/LevelTargetsPopup.h"
#include "presentation/popups/WinPopup.h"
#include "tests/support/EventPlay.h"

#include <gtest/gtest.h>

namespace game {

namespace {

// Plays the whole game with hints off and the first lesson of the sky marked as seen, so that
// neither gets in the way of the taps.
class DarkModeTest : public testing::Test {
protected:
    DarkModeTest() : play({}, "2027-02-01 10:00", 45) {
        DebugModel::disableHints = true;
        sky = D::i<DarkModeController>();
        sky->setTutorialShowedValue("FirstStart", true);
    }
    static std::string scene() { return SceneLoaderManager::instance()->currentSceneName(); }
    // Counts game time and not real time: it runs the engine in steps of 0.1 seconds and stops as
    // soon as the condition holds. The last look after the loop catches what came true in the
    // final step. The condition is asked at every step, so it may also do something, such as
    // closing a window that is in the way.
    bool wait(double seconds, const std::function<bool()>& isThere) {
        for (double past = 0; past < seconds; past += 0.1) {
            if (isThere()) return true;
            play.engine.seconds(0.1);
        }
        return isThere();
    }
    // The scene alone isn't enough: its icon must be showing too. A failed ASSERT leaves just this
    // helper, and the test that called it goes on.
    void open() {
        sky->openDarkMode();
        ASSERT_TRUE(wait(20, [&] { return view() && view()->icon->node()->isActiveInTree(); }));
    }
    static Ref<DarkMode> view() { return Scenes::find<DarkMode>(); }
    // Goes the way of a player: the play button, the window with the targets, then the level. Each
    // step waits for the one before it, and the fixed seconds let the window and the board settle
    // before they are used.
    void tapPlay() {
        S::di<IPlayButton>()->hardClick();
        ASSERT_TRUE(wait(
            3, [] { return PopupManager::instance()->isPopupActive(LevelTargetsPopup::blueprintName); }));
        play.engine.seconds(1);
        PopupManager::instance()->activePopup().as<LevelTargetsPopup>()->onPlayButton();
        ASSERT_TRUE(wait(20, [] { return bool(S::di<FMInGameCycleController>()); }));
        play.engine.seconds(4);
    }

    // Declared before sky, so the game is built first and is still there when sky lets go of its
    // controller.
    EventPlay play;
    Ref<DarkModeController> sky;
};

}

TEST_F(DarkModeTest, aWonLevelIsLightInTheSkyAndNoStarOfTheStory) {
    open();
    tapPlay();
    // Rum is what a level of the story pays as a star, so it must stay the same here while the
    // gold grows.
    int stars = PlayerWallet::of("rum")->value(), gold = PlayerWallet::of("gold")->value();
    // The sky numbers its levels by itself: what the player sees as 1 is level 3 of the game.
    EXPECT_EQ(S::di<FMInGameCycleController>()->currentLvl()->name(), "3");
    EXPECT_EQ(Scenes::find<LevelNameLabel>()->text(), "1");
    EXPECT_GT(RuxaLevelManager::getOpeningNumber(*S::di<FMInGameCycleController>()->currentLvl()), 45)
        << "the player has all that is open now";
    S::di<FMInGameCycleController>()->winToWin();
    ASSERT_TRUE(wait(20, [] { return PopupManager::instance()->activePopup().as<WinPopup>() != nullptr; }));
    auto win = PopupManager::instance()->activePopup().as<WinPopup>();
    EXPECT_FALSE(win->nextLevelButton->isActive()) << "the main road isn't the sky's";
    // The win only puts the level among those that wait. It is lit later, once the sky is on the
    // screen again.
    EXPECT_EQ(sky->model().completedLevelQuantity(), 1);
    EXPECT_EQ(PlayerWallet::of("rum")->value(), stars);
    EXPECT_GT(PlayerWallet::of("gold")->value(), gold);
    win->onCloseButton();
    ASSERT_TRUE(wait(40, [&] { // a player who has jumped ahead is given some boosts first
        if (auto gift = PopupManager::instance()->activePopup().as<FreeBoosterPopup>()) gift->onCloseButton();
        return view() && !SceneLoaderManager::instance()->isLoading();
    }));
    // Lighting takes its time after the scene is there, hence the wait. One level is enough for
    // the first star, so the star goes to 1 and nothing is left waiting.
    EXPECT_TRUE(wait(3, [&] { return sky->model().currentStar() == 1; }));
    EXPECT_TRUE(view()->constellation()->starsQueue[0]->lit->isActive());
    EXPECT_EQ(sky->model().completedLevelQuantity(), 0);
}

TEST_F(DarkModeTest, onlyLevelsThatItHasStartedCount) {
    open();
    // The sky has been opened and left again, so it is running while a level of the story is
    // played from the lobby.
    sky->onBackButton();
    ASSERT_TRUE(wait(20, [] { return scene() == "Lobby"; }));
    play.engine.seconds(2);
    breakOffTalk();
    ASSERT_TRUE(D::i<IGameSceneLoader>()->loadLevel(D::i<IGameSceneLoader>()->nextLevel()));
    ASSERT_TRUE(wait(20, [] { return bool(S::di<FMInGameCycleController>()); }));
    play.engine.seconds(4);
    int stars = PlayerWallet::of("rum")->value();
    S::di<FMInGameCycleController>()->winToWin();
    // The star of the story shows that the win has been dealt with. Looked at before that, a zero
    // in the sky would prove nothing.
    ASSERT_TRUE(wait(20, [&] { return PlayerWallet::of("rum")->value() == stars + 1; }));
    EXPECT_EQ(sky->model().completedLevelQuantity(), 0);
}

TEST_F(DarkModeTest, itsFirstLessonHoldsNobodyUpAndATouchOnTheIconLeadsThere) {
    // Both look the object up anew at each call, since every case loads the lobby again and the
    // old nodes are gone.
    auto lesson = [] { return Scenes::find<DarkModeStartTutorial>(); };
    auto lobbyIcon = [] { return Scenes::find<DarkModeEventIcon>()->node(); };
    struct {
        const char* what;
        std::function<void()> act;
        const char* scene;
    } cases[]{
        {"the back button", [] { Input::simulate().key(Key::Back); }, "Lobby"},
        {"nothing", [] {}, "Lobby"},
        {"a touch on the sea", [] { Input::simulate().tap(Vec2(640, 360)); }, "Lobby"},
        {"a touch on the icon", [&] { Input::simulate().tap(lobbyIcon()); }, DarkModeController::sceneName}};
    for (auto& one : cases) {
        SCOPED_TRACE(one.what);
        // Must be taken back before the lobby loads, or the lesson would come in the first case
        // only.
        sky->setTutorialShowedValue(sky->lobbyTutorialRef.shortName, false);
        SceneLoaderManager::instance()->loadScene("Lobby");
        play.engine.seconds(4);
        // Talks and windows may come before the lesson, so each step listens to the one and closes
        // the other until the words of the lesson are there.
        ASSERT_TRUE(wait(60, [&] {
            play.listen(0.1);
            if (PopupManager::instance()->activePopup()) PopupManager::instance()->closeActivePopup();
            return lesson() && lesson()->words->isActive();
        }));
        play.engine.seconds(0.5);
        one.act();
        // Doing nothing has to end the lesson as well, so it must go by itself within these eight
        // seconds. Only the touch on the icon may lead out of the lobby.
        EXPECT_TRUE(wait(8, [&] { return !lesson() && scene() == one.scene; })) << scene();
        EXPECT_TRUE(sky->isTutorialShowed(sky->lobbyTutorialRef.shortName)) << "it is over for good";
    }
}

TEST_F(DarkModeTest, comesNextOnceAllLevelsAreWonAsLongAsAStarIsDark) {
    auto button = S::di<BigPlayButton>();
    // The arguments are the constellation, the levels lit in it and the levels that wait. With all
    // eight of "light" lit, no star is dark and the button has nothing to offer.
    sky->model().debugSet("light", 8, 0);
    EXPECT_EQ(sky->model().settingsRemainingLvlQuantity(), 0);
    button->setUp(nullptr, true);
    EXPECT_EQ(IPlayButton::whatComesNext(), "");
    EXPECT_TRUE(button->noLevelLabel->node()->isActive());
    // Back in "boot" there are dark stars again. The button is set up once more by hand, as it is
    // to show what the model says now.
    sky->model().debugSet("boot", 1, 0);
    button->setUp(nullptr, true);
    EXPECT_EQ(IPlayButton::whatComesNext(), "Night sky");
    EXPECT_EQ(button->levelLabel->text, "Night sky");
    EXPECT_FALSE(button->noLevelLabel->node()->isActive());
    breakOffTalk();
    button->hardClick();
    EXPECT_TRUE(wait(20, [] { return scene() == DarkModeController::sceneName; }));
}

TEST_F(DarkModeTest, nothingThatFailsHoldsThePlayer) {
    // Each case breaks one thing that the lighting of a star needs. The way back to the lobby must
    // not depend on it.
    struct {
        const char* what;
        std::function<void()> breakIt;
    } cases[]{
        {"a star's animator that never tells its end",
         [] {
             // Without a controller the animation never comes to its end, so whoever waits for
             // that end would wait for good.
             for (auto& star : view()->constellation()->starsQueue) star->animator->setController(nullptr);
         }},
        {"a drawing that is gone", [] { destroy(view()->constellation()->node()); }},
        {"a drawing that can't be had",
         [this] {
             // This changes the refs of the controller itself and nothing sets them back, so this
             // case has to stay the last.
             for (auto& ref : sky->constellationsRefs) ref.pathToConstellation.fullPath = "nowhere";
             sky->openFirstConstellation();
             play.engine.seconds(1);
         }},
    };
    for (auto& one : cases) {
        SCOPED_TRACE(one.what);
        // Gives every case a dark star again, so that the level added below has something to
        // light.
        sky->model().debugSet("boot", 1, 0);
        open();
        one.breakIt();
        sky->debugAddLevels(1);
        // Back is pressed soon after the level was added, and the way out has to begin within a
        // second, whatever the star is doing.
        play.engine.seconds(0.4);
        Input::simulate().key(Key::Back);
        EXPECT_TRUE(wait(1, [] { return SceneLoaderManager::instance()->isLoading(); }));
        ASSERT_TRUE(
            wait(20, [] { return scene() == "Lobby" && !SceneLoaderManager::instance()->isLoading(); }));
        play.engine.seconds(2);
    }
}

TEST_F(DarkModeTest, closesOnceAllIsLit) {
    // Seven lit and one waiting make the eight of "light", the last constellation. Opening the sky
    // lights the eighth without another tap, and the closing window follows.
    sky->model().debugSet("light", 7, 1);
    sky->openDarkMode();
    ASSERT_TRUE(wait(60, [] { return PopupManager::instance()->isPopupActive(DarkMode::closePopup); }));
    EXPECT_EQ(sky->model().completedConstellationQuantity(), 5);
    play.engine.seconds(1);
    // Closing the window is all the player does: the way to the lobby comes by itself, and the sky
    // isn't offered again.
    PopupManager::instance()->closeActivePopup();
    ASSERT_TRUE(wait(20, [] { return scene() == "Lobby" && !SceneLoaderManager::instance()->isLoading(); }));
    EXPECT_FALSE(sky->isReadyToActivate());
}

}
