/*
 * Tests when a visit to the island begins anew, and which windows and scenario items may still
 * come around that moment. Absence is played by pausing the game and resuming it with a number of
 * seconds, while a listener counts the visits that begin. Other tests put items of their own into
 * the idle scenario of the lobby and look at which of them get their turn after closed windows,
 * during a reload or next to a touch.
 */
#include "app/scenes/SceneLoaderManager.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "level/Events.h"
#include "level/session/LobbyToInGamePasser.h"
#include "lobby/panels/BigPlayButton.h"
#include "lobby/scenarios/LobbyIdleScenario.h"
#include "lobby/scenarios/Visit.h"
#include "models/catalogue/LvlModel.h"
#include "models/catalogue/LvlUserData.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "tests/lobby/IslandTest.h"
#include "ui/popups/PopupManager.h"

namespace game {

class VisitBeginsTest : public IslandTest {
protected:
    // The listener is added after the base class has set up the island, so a visit that began in
    // there isn't counted.
    void SetUp() override {
        IslandTest::SetUp();
        Visit::instance()->began.add([this] { ++visits; });
        game->seconds(2);
    }
    // Takes hours and resumes with seconds: 0.4 becomes 1440, and 2 becomes 7200.
    void putAway(double hours) {
        game->pause();
        game->resume(hours * 3600);
    }
    static PopupManager& popups() { return *PopupManager::instance(); }
    // The same callback serves for closing and for aborting, so the item that opened the window
    // learns of its end either way and the queue can go on.
    static void open(const Action<>& done) {
        popups().openPopup("QuestLog/questLogPopup", {.closed = done, .aborted = done});
    }

    // Completes the last available level until the player's level is at least the given one, with
    // two frames after each win before the level is read again.
    void winLevels(int level) {
        while (Player::level() < level) {
            auto next = RuxaLevelManager::instance()->getLastAvailableLevel();
            Player::data()->applyUDModifications(
                LvlUserData::createLvlStateModification(next->id, LvlUserData::LVL_STATE_COMPLETED));
            game->frames(2);
        }
    }

    int visits = 0;
};

TEST_F(VisitBeginsTest, whoComesBackFindsTheIslandOpenedAnewOnceAWindowIsClosed) {
    // 24 minutes away leave the visit as it is, while two hours begin a new one, so the limit lies
    // somewhere between.
    putAway(0.4);
    game->seconds(5);
    EXPECT_EQ(visits, 0);
    putAway(2);
    EXPECT_TRUE(SceneLoaderManager::instance()->isLoading()) << "nobody sees what was there before";
    game->seconds(5);
    EXPECT_EQ(visits, 1);
    EXPECT_EQ(Visit::instance()->beginning(), Visit::Beginning::Return);

    popups().openPopup("GameExitPopup");
    game->seconds(1);
    // Kept to prove that the very same window is still open after the absence, and not another one
    // of its kind.
    auto window = popups().activePopup();
    putAway(2);
    game->seconds(5);
    EXPECT_EQ(visits, 1);
    ASSERT_EQ(popups().activePopup(), window);
    // The return was only put off by the window: closing it brings the second visit without
    // another absence.
    window->closePopup();
    game->seconds(5);
    EXPECT_EQ(visits, 2);
}

TEST_F(VisitBeginsTest, nothingBeginsAnyMoreOnAnIslandThatOpensAnew) {
    popups().openPopup("GameExitPopup");
    game->seconds(1);
    putAway(2);
    bool hasBegun = false;
    // The item is always willing and has high priority, and it is added while the new visit still
    // waits behind the window. So only the coming reload can keep it from starting.
    S::di<LobbyIdleScenario>()->addHighPriorityScenario(std::make_shared<AsyncScenarioItem>(
        LobbyTurn::Bought, [] { return true; }, [&](const Action<>&) { hasBegun = true; }));
    popups().activePopup()->closePopup();
    game->seconds(5);
    EXPECT_EQ(visits, 1);
    EXPECT_FALSE(hasBegun);
}

TEST_F(VisitBeginsTest, whoIsBackIsNoLongerComforted) {
    // The lost level is reported before the scene is reloaded, so that the lobby opens with a
    // scenario to run.
    LobbyToInGamePasser::instance()->onNext(LevelLost::eventName, nullptr);
    SceneLoaderManager::instance()->reloadScene();
    game->seconds(1);
    // Looks every tenth of a second, for ten seconds at most, and stops as soon as the scenario
    // runs, so that the absence falls into the middle of it.
    for (int i = 0; i < 100 && !S::di<LobbyIdleScenario>()->running(); ++i) game->seconds(0.1);
    ASSERT_TRUE(S::di<LobbyIdleScenario>()->running()) << "somebody has a word for him";
    putAway(2);
    // Three frames are enough for the loading to start, although the scenario was still running.
    game->frames(3);
    EXPECT_TRUE(SceneLoaderManager::instance()->isLoading());
    game->seconds(5);
    EXPECT_EQ(Visit::instance()->beginning(), Visit::Beginning::Return);
}

TEST_F(VisitBeginsTest, windowsOfWhatWasEarnedCount) {
    winLevels(12);
    // With one earned window the item of the beginning still gets its turn; with two it doesn't.
    for (int earned : {1, 2}) {
        // Each round has a visit of its own.
        Visit::instance()->begin();
        auto queue = S::di<LobbyIdleScenario>();
        for (int i = 0; i < earned; ++i)
            queue->addIdle(std::make_shared<AsyncScenarioItem>(
                LobbyTurn::Earned, AsyncScenarioItem::alwaysTrue, &VisitBeginsTest::open));
        bool hasCome = false;
        // This item opens no window and reports its end at once, so it only tells whether its turn
        // came.
        queue->addIdle(std::make_shared<AsyncScenarioItem>(LobbyTurn::Begins, AsyncScenarioItem::alwaysTrue,
                                                           [&](const Action<>& done) {
                                                               hasCome = true;
                                                               done();
                                                           }));
        // Closes whatever window is open, then lets a second pass, eight times over. That is time
        // enough for the earned windows and for the item after them.
        for (int i = 0; i < 8; ++i, game->seconds(1)) popups().closeActivePopup();
        EXPECT_EQ(hasCome, earned < 2);
    }
}

// In each frame around the moment in which the window comes.
TEST_F(VisitBeginsTest, whoTouchesPlayOrBackAsAWindowComesGetsOneOfThem) {
    winLevels(12); // the first ones have no window before them
    Visit::instance()->allow(0);
    S::di<BigPlayButton>()->updateLevel();
    // Counts the rounds in which the touch won and those in which the item opened its window. Both
    // must occur, or the chosen frames would have missed the moment in which the two compete.
    int own = 0, byItself = 0;
    // 14 frames, from 26 to 39, are tried with a tap on the play button and then again with the
    // back key, which makes 28 rounds.
    for (bool isBack : {false, true})
        for (int frame = 26; frame < 40; ++frame) {
            SCOPED_TRACE(frame);
            Visit::instance()->allow(1);
            game->seconds(1);
            bool hasCome = false;
            auto item = std::make_shared<AsyncScenarioItem>(
                LobbyTurn::Parcel, [&] { return true; },
                [&](const Action<>& done) {
                    hasCome = true;
                    open(done);
                });
            Input::simulate().tap(Vec2(2, 2)); // from now on the island rests
            game->frames(2);
            S::di<LobbyIdleScenario>()->addIdle(item);
            game->frames(frame);
            if (isBack)
                Input::simulate().key(Key::Back);
            else
                Input::simulate().tap(S::di<BigPlayButton>()->node());
            game->seconds(1);
            // Whoever was first, exactly one window may be there: neither two on top of each other
            // nor none.
            EXPECT_EQ(popups().popupCount(), 1);
            (hasCome ? byItself : own) += 1;
            // Taken back before the windows are closed, so that the next round starts from an
            // empty screen.
            Visit::instance()->allow(0);
            for (int i = 0; i < 3; ++i, game->seconds(1)) popups().closeActivePopup();
        }
    EXPECT_GT(own, 0);
    EXPECT_GT(byItself, 0);
}

}
