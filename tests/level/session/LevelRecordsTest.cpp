#include "core/eventbus/GameEventManager.h"
#include "core/eventbus/GameEventNames.h"
#include "core/registry/ComponentProvider.h"
#include "data/profile/UserProfileController.h"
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
    void play(int number, const char* end) {
        std::vector<LevelText::Problem> errors;
        auto level = std::make_shared<LvlModel>(number, std::to_string(number));
        level->setTitle(level->name());
        level->setInGame(LevelText::read(
            "name: Test\ncolours: red green\nmoves: 7\ngoals: redBlock 3\nboard:\n  R G R\n", errors));
        auto session = SceneNode::create("Session")->add<FMInGameCycleController>();
        session->loadBoard(level);
        raise(StartScenarioEvents::StartLvl::name);
        raise(BoostEvents::BoostUsing::name, {{"boostName", "boostGun"}});
        raise(end, {{"currentStarCount", 2}});
        destroyNow(session->node());
        game.frames(2);
    }
    void raise(const char* event, GameEventsArgs::Args args = {}) {
        D::i<GameEventManager>()->notify(event, std::make_shared<GameEventsArgs>(nullptr, args));
    }

    TestGame game;
    std::shared_ptr<UserProfileLevelInfoController> records;
    std::shared_ptr<UserProfileProvider> profile;
};

TEST_F(LevelRecordsTest, keepEachAttempt) {
    play(61, WinScenarioEvents::Win::name);
    play(60, WinScenarioEvents::Win::name);
    play(62, LoseScenarioEvents::Lose::name);
    play(62, LoseScenarioEvents::PrematureExit::name);
    raise(LoseScenarioEvents::Lose::name); // of no attempt
    ASSERT_EQ(profile->levelModels().size(), 4u);
    auto& won = profile->levelModels()[0];
    EXPECT_TRUE(won.isWin);
    EXPECT_EQ(won.stars, 2);
    EXPECT_EQ(won.movesTotal, 7);
    EXPECT_EQ(won.usedBoosts, std::vector<std::string>{"boostGun"});
    EXPECT_EQ(profile->maximalWonLevel(), 61);
    EXPECT_EQ(records->lostAttempts("62", ""), 2);
}

TEST_F(LevelRecordsTest, dropTheOldest) {
    profile->levelModels().resize(UserProfileLevelInfoController::maxStoredLevels);
    play(5, WinScenarioEvents::Win::name);
    EXPECT_EQ(profile->levelModels().size(), UserProfileLevelInfoController::maxStoredLevels);
    EXPECT_EQ(profile->levelModels().back().level, "5");
}

}
