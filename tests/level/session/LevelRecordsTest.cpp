/*
 * Attempts at levels are acted out through events alone, and the player's profile is then checked
 * for the records they leave. A session is loaded for each attempt but never started, so what a
 * record says comes from the loaded level and the events between start and end. The profile
 * controller is registered after the event manager and initialised before its profile is read.
 */
#include "core/eventbus/GameEvents.h"
#include "data/profile/UserProfileController.h"
#include "level/Events.h"
#include "level/session/FMInGameCycleController.h"
#include "level/session/UserProfileLevelInfoController.h"
#include "models/ingame/LevelText.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

class LevelRecordsTest : public testing::Test {
protected:
    void SetUp() override {
        ComponentProvider::registerInSingleScope<GameEventManager>();
        auto controller = ComponentProvider::registerInSingleScope<UserProfileController>();
        records = controller->infoController<UserProfileLevelInfoController>();
        controller->init();
        game.frames(2);
        profile = controller->userProfile();
    }
    // An attempt that ends with this event.
    template<class End> void play(int number, const End& end) {
        // Problems in the text are collected but not looked at.
        std::vector<LevelText::Problem> errors;
        auto level = std::make_shared<LvlModel>(number, std::to_string(number));
        level->setTitle(level->name());
        level->setInGame(LevelText::read(
            "name: Test\ncolours: red green\nmoves: 7\ngoals: redBlock 3\nboard:\n  R G R\n", errors));
        auto session = SceneNode::create("Session")->add<FMInGameCycleController>();
        session->loadBoard(level);
        notify(LevelStarted());
        notify(BoostUsed{.boostName = "boostGun"});
        notify(end);
        // The session goes at once, so the next attempt does not meet the one before it.
        destroyNow(session->node());
        game.frames(2);
    }

    TestGame game;
    std::shared_ptr<UserProfileLevelInfoController> records;
    std::shared_ptr<UserProfileProvider> profile;
};

TEST_F(LevelRecordsTest, keepEachAttempt) {
    play(61, LevelWon{{}, true, 2});
    play(60, LevelWon());
    play(62, LevelLost());
    play(62, LevelLeft());
    // Without a started attempt this must leave no trace: there are four records, not five, and
    // two losses on level 62, not three.
    notify(LevelLost()); // of no attempt
    ASSERT_EQ(profile->levelModels().size(), 4u);
    auto& won = profile->levelModels()[0];
    EXPECT_TRUE(won.isWin);
    EXPECT_EQ(won.stars, 2);
    EXPECT_EQ(won.movesTotal, 7);
    EXPECT_EQ(won.usedBoosts, std::vector<std::string>{"boostGun"});
    // Level 60 was won later, but the highest number counts, not the latest.
    EXPECT_EQ(profile->maximalWonLevel(), 61);
    // Leaving a level counts as a loss, like losing it.
    EXPECT_EQ(records->lostAttempts("62", ""), 2);
}

TEST_F(LevelRecordsTest, dropTheOldest) {
    // Empty records fill the profile to its limit, so a single attempt is enough to push one out.
    // New records go to the back.
    profile->levelModels().resize(UserProfileLevelInfoController::maxStoredLevels);
    play(5, LevelWon());
    EXPECT_EQ(profile->levelModels().size(), UserProfileLevelInfoController::maxStoredLevels);
    EXPECT_EQ(profile->levelModels().back().level, "5");
}

}
