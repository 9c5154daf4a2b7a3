/*
 * Starts a shipped level, announces a win and reads the result that is passed to the lobby, to see
 * that the moves left are those of the event.
 */
#include "telemetry/analytics/EventAnalyticsAdders.h"

#include "core/eventbus/GameEvents.h"
#include "engine/scene/Scenes.h"
#include "level/Events.h"
#include "level/session/IGameSceneLoader.h"
#include "level/session/LobbyToInGamePasser.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "tests/support/QuietStory.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

// On the island people say whether it was close.
TEST(EventAnalyticsAddersTest, theMovesThatAWinHadLeftStayWhatTheyWere) {
    TestGame game(TestGame::withContent());
    Scenes::load("Preloader");
    game.seconds(1.5);
    breakOffTalk();
    // Registered before the level loads, so that it is there for the events of the whole level.
    D::i<GameEventManager>()->registerEventProcessor(std::make_shared<EventAnalyticsDataAdder>());
    D::i<IGameSceneLoader>()->loadLevel(
        D::i<AbstractGEManager>()->getModelManager()->getModel<LvlModel>("1"));
    game.seconds(5.5);
    LevelWon news;
    // 7 differs from the total of 18, so the two arguments can't be mistaken for each other below.
    news.movesLeft = 7;
    notify(news);
    game.seconds(0.5);
    auto told = LobbyToInGamePasser::instance()->lastInGameResultEventArgs();
    ASSERT_TRUE(told);
    EXPECT_EQ(told->getArg("inGameResourceStepType.left").to<int>(), 7);
    EXPECT_EQ(told->getArg("inGameResourceStepType.total").to<std::string>(), "18");
}

}
