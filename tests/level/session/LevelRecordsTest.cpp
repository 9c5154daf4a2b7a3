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
        ComponentProvider::RegisterInSingleScope<GameEventManager>();
        auto controller = ComponentProvider::RegisterInSingleScope<UserProfileController>();
        controller->AddUserDataController(records);
        controller->Init();
        game.frames(2);
        profile = controller->UserProfile();
    }
    // An attempt that ends with this event.
    void play(int number, const char* end) {
        std::vector<LevelText::Problem> errors;
        auto level = std::make_shared<LvlModel>(number, std::to_string(number));
        level->SetTitle(level->Name());
        level->SetInGame(LevelText::Read(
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
        D::I<GameEventManager>()->Notify(event, std::make_shared<GameEventsArgs>(nullptr, args));
    }

    TestGame game;
    std::shared_ptr<UserProfileLevelInfoController> records =
        std::make_shared<UserProfileLevelInfoController>();
    std::shared_ptr<UserProfileProvider> profile;
};

TEST_F(LevelRecordsTest, keepEachAttempt) {
    play(61, WinScenarioEvents::Win::name);
    play(60, WinScenarioEvents::Win::name);
    play(62, LoseScenarioEvents::Lose::name);
    play(62, LoseScenarioEvents::PrematureExit::name);
    raise(LoseScenarioEvents::Lose::name); // of no attempt
    ASSERT_EQ(profile->LevelModels().size(), 4u);
    auto& won = profile->LevelModels()[0];
    EXPECT_TRUE(won.IsWin);
    EXPECT_EQ(won.stars, 2);
    EXPECT_EQ(won.movesTotal, 7);
    EXPECT_EQ(won.UsedBoosts, std::vector<std::string>{"boostGun"});
    EXPECT_EQ(profile->MaximalWonLevel(), 61);
    EXPECT_EQ(records->LostAttempts("62", ""), 2);
}

TEST_F(LevelRecordsTest, dropTheOldest) {
    profile->LevelModels().resize(UserProfileLevelInfoController::MAX_STORED_LEVELS);
    play(5, WinScenarioEvents::Win::name);
    EXPECT_EQ(profile->LevelModels().size(), UserProfileLevelInfoController::MAX_STORED_LEVELS);
    EXPECT_EQ(profile->LevelModels().back().Level, "5");
}

}
