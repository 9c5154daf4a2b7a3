/*
 * Plays the tasks of the story in a running game. doIt pays for the current task, IslandPlayer
 * then plays it through, and after that a test looks at the thing built, the stars left and the
 * next task. Calling start again begins a new run from what was saved, which shows what outlives a
 * closed game. Other tests follow the talks: when they lead to the tasks, and what is left of one
 * that is broken off.
 */
#include "quests/StoryTasks.h"

#include "app/panel/UIPanelItemsController.h"
#include "app/scenes/SceneLoaderManager.h"
#include "core/eventbus/GameEvents.h"
#include "dialogue/DialogueLua.h"
#include "dialogue/database/QuestLog.h"
#include "dialogue/database/StoryQuests.h"
#include "dialogue/running/DialogueManager.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "level/Events.h"
#include "lobby/objects/IsoStaticBuildBark.h"
#include "lobby/ports/IEventRewards.h"
#include "lobby/select/ImageSelectUI.h"
#include "presentation/popups/INextLevelOffer.h"
#include "quests/questlog/QuestLogWindowPopup.h"
#include "quests/questlog/QuestPopupButton.h"
#include "quests/triggers/ConversationStarters.h"
#include "tests/lobby/IslandTest.h"
#include "tests/support/IslandPlayer.h"
#include "ui/popups/IPopupManager.h"

namespace game {

class StoryTasksTest : public IslandTest {
protected:
    static Ref<StoryTasks> tasks() { return S::di<StoryTasks>(); }
    static int stars() { return D::i<BaseResourcesController>()->getResourceUserData("rum")->value(); }
    static void giveStars(int count) { D::i<BaseResourcesController>()->setResourceValue("rum", count); }
};

TEST_F(StoryTasksTest, theFirstTalkOpensTheFirstTask) {
    // The running game goes first, so that it cannot write into the folder after this has been
    // emptied.
    game.reset();
    std::filesystem::remove_all(folder);
    isQuiet = false;
    start();
    SceneLoaderManager::instance()->reloadScene(); // whatever is said is broken off, and begins anew
    game->seconds(3);
    EXPECT_FALSE(tasks()->isOpen());
    EXPECT_TRUE(IslandPlayer(*game).finishTask());
    EXPECT_TRUE(tasks()->isOpen());
}

TEST_F(StoryTasksTest, aStarBuildsTheFirstPlank) {
    EXPECT_FALSE(tasks()->doIt()) << "without a star";
    giveStars(2);
    notify(LevelWon{});
    enter();
    game->seconds(2); // the tasks open by themselves
    auto popup = D::i<IPopupManager>()->activePopup().as<QuestLogWindowPopup>();
    ASSERT_TRUE(popup);
    auto rows = popup->window->questObjects();
    ASSERT_EQ(rows.size(), 1u);
    // Pays by the button in the row instead of by doIt, the way a player does; of the two stars
    // one is left.
    Input::simulate().tap(rows[0]->abandonButton->node());
    game->seconds(1);
    EXPECT_TRUE(IslandPlayer(*game).finishTask());
    EXPECT_EQ(stars(), 1);
    EXPECT_EQ(stateOf("pier"), "plank");
    EXPECT_EQ(tasks()->current()->name, "campfire");
    // The plank, the next task and the remaining star have to come back from the save, with
    // nothing paid twice.
    start();
    EXPECT_EQ(stateOf("pier"), "plank");
    EXPECT_EQ(tasks()->current()->name, "campfire");
    EXPECT_EQ(QuestLog::getQuestState("pier_plank"), QuestState::ReadyToBeAbandoned) << "until the day ends";
    EXPECT_EQ(stars(), 1);
}

TEST_F(StoryTasksTest, theSignsOfTheLobbyStayAwayUntilTheStoryHasSpoken) {
    giveStars(1);
    ASSERT_TRUE(tasks()->doIt());
    game->seconds(0.5);
    auto play = D::i<UIPanelItemsController>()->getTutorialObject("play");
    int frames = 0;
    // Looks at each frame of the gap, since a sign that shows up for a single frame would already
    // be wrong. The count proves that there were frames to look at.
    for (; ParlivoController::instance()->lastConversationStarted() != "any_moment"; frames++) {
        ASSERT_TRUE(play->isHidden());
        game->frames(1);
    }
    EXPECT_GT(frames, 10) << "there was no gap to look at";
}

TEST_F(StoryTasksTest, allTasksCanBeDoneWithTheStarsOfAllLevels) {
    auto& quests = StoryQuests::instance()->quests;
    int price = 0;
    for (auto& quest : quests) price += quest.stars;
    EXPECT_EQ(price, 90) << "each level of the story brings one";
    giveStars(price);
    size_t done = 0;
    while (tasks()->current() && done < quests.size()) {
        std::string name = tasks()->current()->name;
        // The level is held back for the first six tasks: with 5 done it is not offered yet, with
        // 6 it is.
        EXPECT_EQ(D::i<INextLevelOffer>()->isNextLevelOffered(), done >= 6) << "the first day is over";
        ASSERT_TRUE(tasks()->doIt()) << name;
        ASSERT_TRUE(IslandPlayer(*game).finishTask()) << name;
        done++;
    }
    EXPECT_EQ(done, quests.size());
    EXPECT_EQ(stars(), 0);
    struct Owing : IEventRewards {
        bool isAnyDue() const override { return true; }
    };
    // Registered only after the loop, whose checks expect a level to be offered with no reward in
    // the way.
    ComponentProvider::registerComponent<IEventRewards>(std::make_shared<Owing>());
    EXPECT_FALSE(D::i<INextLevelOffer>()->isNextLevelOffered()) << "a reward waits on the island";
    EXPECT_EQ(stateOf("table"), "laid");
    EXPECT_EQ(stateOf("door_table"), "laid");
    EXPECT_EQ(stateOf("tuesday"), "week");
    EXPECT_EQ(errors, std::vector<std::string>());
}

// The game ended right after the stars were taken, or while something was being built.
TEST_F(StoryTasksTest, whatWasPaidIsBuiltAfterTheNextStart) {
    giveStars(1);
    ASSERT_TRUE(tasks()->doIt());
    // The star is paid but the task has not been played through. finishTask has to build the plank
    // from what was saved, without another doIt.
    start();
    EXPECT_TRUE(IslandPlayer(*game).finishTask());
    EXPECT_EQ(stateOf("pier"), "plank");
    EXPECT_EQ(stars(), 0);
    EXPECT_EQ(tasks()->current()->name, "campfire");
}

TEST_F(StoryTasksTest, aBuildThatTakesTimeGoesOnWhileTheGameIsClosed) {
    // Just enough for the tasks before hut_build and for that one itself, so none is left at the
    // end.
    giveStars(5);
    while (tasks()->current()->name != "hut_build") {
        ASSERT_TRUE(tasks()->doIt());
        ASSERT_TRUE(IslandPlayer(*game).finishTask());
    }
    ASSERT_TRUE(tasks()->doIt());
    // Goes in steps of half a second, 25 seconds at most, choosing a look or skipping talk as each
    // comes up, and stops as soon as the building has begun.
    for (int tries = 0; tries < 50 && !thing("hut")->buildingObject(); ++tries) {
        if (S::di<ImageSelectUI>()->isActive())
            IslandPlayer(*game).acceptLook(1);
        else if (auto view = DialogueManager::conversationView())
            view->skip();
        game->seconds(0.5);
    }
    ASSERT_TRUE(thing("hut")->buildingObject());
    game->seconds(3);
    // Looked up anew on each call, because a sign found before start belongs to the run that has
    // ended.
    auto sign = [] { return thing("hut")->node()->inChildren<IsoStaticBuildBark>(); };
    for (int minutes : {1, 2}) { // it has begun half a minute after the first start
        // Counted from the first start: at 60 seconds the hut still needs time, at 120 it is
        // ready.
        clock = minutes * 60;
        start();
        bool isDone = minutes == 2;
        ASSERT_TRUE(thing("hut")->buildingObject());
        EXPECT_EQ(thing("hut")->buildingObject()->secondsLeft() <= 0, isDone);
        EXPECT_EQ(sign()->completeIcon->isActive(), isDone);
        EXPECT_EQ(QuestLog::getQuestState("hut_build"), QuestState::BuildingInProcess);
    }
    // Running out of time leaves the quest in BuildingInProcess; the tap on the sign is what moves
    // it on to FinalState.
    Input::simulate().tap(sign()->completeIcon);
    game->seconds(2);
    EXPECT_EQ(QuestLog::getQuestState("hut_build"), QuestState::FinalState);
    EXPECT_TRUE(IslandPlayer(*game).finishTask());
    EXPECT_EQ(tasks()->current()->name, "pier_done");
    EXPECT_EQ(stars(), 0);
}

// The script's "[level]" is passed over.
TEST_F(StoryTasksTest, whoBringsAStarGoesOnWithTheTasksAfterTheFirstTalk) {
    giveStars(1);
    DialogueManager::instance()->abortConversation(); // one that has begun by itself
    int ends = 0;
    DialogueManager::startConversation("busy_harbour", [&] { ++ends; });
    // Allows 100 steps of 0.1 seconds, so 10 seconds in all, and no popup may open during them.
    // Counting the ends shows that the callback runs once and not again.
    for (int tries = 0; tries < 100 && !ends; ++tries) {
        EXPECT_FALSE(D::i<IPopupManager>()->isPopupOpenedOrOpening());
        if (auto view = DialogueManager::conversationView()) view->skip();
        if (auto controller = DialogueManager::conversationController()) controller->gotoFirstResponse();
        game->seconds(0.1);
    }
    game->seconds(0.5);
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(SceneLoaderManager::instance()->isLoading());
    EXPECT_TRUE(S::di<QuestPopupButton>()->isCalling());
}

TEST_F(StoryTasksTest, aTalkIsBrokenOffByAChangeOfScene) {
    DialogueManager::instance()->abortConversation();
    int ends = 0;
    DialogueManager::startConversation("what_works", [&] { ++ends; });
    game->seconds(0.1);
    // Breaks the talk off without its callback, so what hangs on hearing it to the end does not
    // happen. Its title is kept instead, to begin it again.
    SceneLoaderManager::instance()->reloadScene();
    EXPECT_FALSE(DialogueManager::isConversationActive());
    for (int frame = 0; frame < 1000 && SceneLoaderManager::instance()->isLoading(); ++frame) game->frames(1);
    EXPECT_EQ(ends, 0);
    EXPECT_EQ(DialogueLua::getVariable(ParlivoController::brokenTitle), "what_works") << "it comes again";
}

TEST_F(StoryTasksTest, oneThatAnotherDeviceHasHeardToItsEndDoesNotComeAgain) {
    RestartConversationOnLoad item;
    for (auto [state, isDue] : {std::pair(QuestState::Active, true), {QuestState::CanBeDone, false}}) {
        // Set in each round, because checkCondition drops the title when the quest is no longer
        // Active.
        DialogueLua::setVariable(ParlivoController::brokenTitle, "what_works");
        QuestLog::setQuestState("campfire", state, true);
        EXPECT_EQ(item.checkCondition(), isDue);
        EXPECT_EQ(DialogueLua::getVariable(ParlivoController::brokenTitle), isDue ? "what_works" : "");
    }
}

}
