#include "app/panel/UIPanelItemsController.h"
#include "app/scenes/SceneLoaderManager.h"
#include "core/eventbus/GameEvents.h"
#include "core/steplets/DateTimeProvider.h"
#include "dialogue/DialogueLua.h"
#include "dialogue/running/DialogueManager.h"
#include "level/Events.h"
#include "lobby/camera/CameraController.h"
#include "lobby/life/IsoIdleManager.h"
#include "lobby/ports/ILobbyStory.h"
#include "lobby/start/IsoLobbyStartScenario.h"
#include "tests/lobby/IslandTest.h"

namespace game {

namespace {

struct LateStory : ILobbyStory {
    bool isThere = false;
    int starts = 0;
    bool isReady() const override { return isThere; }
    std::string conversation;
    void onLobbyStarted() override {
        starts++;
        if (!conversation.empty()) DialogueManager::startConversation(conversation);
    }
};

class IslandStartTest : public IslandTest {
protected:
    std::shared_ptr<LateStory> story = std::make_shared<LateStory>();

    void comeBack(double seconds) {
        ComponentProvider::registerComponent<ILobbyStory>(story);
        SceneLoaderManager::instance()->reloadScene();
        game->seconds(seconds);
    }
};

TEST_F(IslandStartTest, itWaitsForTheStoryButNotForEver) {
    comeBack(9);
    EXPECT_TRUE(SceneLoaderManager::instance()->isLoading());
    game->seconds(4);
    EXPECT_FALSE(SceneLoaderManager::instance()->isLoading());
    auto camera = S::di<CameraController>();
    EXPECT_TRUE(camera->isInited() && S::di<IsoIdleManager>()->isActive()) << "the island lives without it";
    EXPECT_EQ(story->starts, 0);
    story->isThere = true;
    game->frames(2);
    EXPECT_EQ(story->starts, 1);
}

TEST_F(IslandStartTest, theSignsLeaveRoomForAConversationThatStartsAtOnce) {
    story->isThere = true;
    story->conversation = "centipede";
    comeBack(4);
    ASSERT_TRUE(DialogueManager::isConversationActive());
    EXPECT_TRUE(D::i<UIPanelItemsController>()->isHidden());
    DialogueManager::stopConversation();
    game->seconds(2);
    EXPECT_FALSE(D::i<UIPanelItemsController>()->isHidden());
}

TEST_F(IslandStartTest, scriptsKnowWhereThePlayerComesFrom) {
    story->isThere = true;
    notify(LevelLeft{});
    comeBack(2);
    EXPECT_EQ(DialogueLua::getVariable(IsoLobbyStartScenario::lastInGameResult), "exit");
    auto camera = S::di<CameraController>();
    auto captain = S::di<IsoIdleManager>()->mainCharacterPerson();
    EXPECT_TRUE(camera->viewBox().contains(captain->focusTransform()->position()));
}

TEST_F(IslandStartTest, whatWasFinishedMeanwhileIsSeenFirst) {
    story->isThere = true;
    field()->buildIsoStaticState(thing("garden"), "warm", -1, {});
    game->seconds(1);
    DateTimeProvider::setUtcNow(DateTimeProvider::utcNow() + std::chrono::hours(1));
    comeBack(2);
    Vec2 place = thing("garden")->focusTransform()->position().xy();
    Bounds seen = S::di<CameraController>()->viewBox();
    EXPECT_LT(distance(place, seen.centre().xy()), seen.size().y / 4) << "in the middle";
}

}

}
