/*
 * Plays the island's tasks, from paying stars to the finished building, and starts the game anew
 * to see what was kept. giveStars() sets the purse, doIt() pays for the current task, and the
 * building needs game time afterwards. start() begins the game again, so what is checked after it
 * comes from what was saved.
 */
#include "story/quests/StoryTasks.h"

#include "core/eventbus/GameEvents.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "level/Events.h"
#include "presentation/popups/INextLevelOffer.h"
#include "story/quests/TasksPopup.h"
#include "tests/lobby/world/IslandTest.h"
#include "tests/support/IslandPlayer.h"
#include "ui/popups/IPopupManager.h"

namespace game {

class StoryTasksTest : public IslandTest {
protected:
    static Ref<StoryTasks> tasks() { return S::di<StoryTasks>(); }
    // Stars are kept under the resource name "rum".
    static int stars() { return D::i<BaseResourcesController>()->getResourceUserData("rum")->value(); }
    static void giveStars(int count) { D::i<BaseResourcesController>()->setResourceValue("rum", count); }
};

TEST_F(StoryTasksTest, aStarBuildsTheFirstPlank) {
    EXPECT_FALSE(tasks()->doIt()) << "without a star";
    giveStars(2);
    notify(LevelWon{});
    enter();
    game->seconds(2); // the tasks open by themselves
    auto popup = D::i<IPopupManager>()->activePopup().as<TasksPopup>();
    ASSERT_TRUE(popup);
    Input::simulate().tap(popup->now->node()->at("Open/Do"));
    game->seconds(3);
    EXPECT_EQ(stars(), 1);
    EXPECT_EQ(stateOf("pier"), "plank");
    EXPECT_EQ(tasks()->current()->name, "campfire");
    start();
    EXPECT_EQ(stateOf("pier"), "plank");
    EXPECT_EQ(tasks()->current()->name, "campfire");
    EXPECT_EQ(tasks()->getQuestState("pier_plank"), QuestState::Abandoned);
    EXPECT_EQ(stars(), 1);
}

TEST_F(StoryTasksTest, allTasksCanBeDoneWithFortyStars) {
    // There are 32 tasks for 40 stars, so some cost more than one. The bound on the loop ends it
    // if tasks never run out.
    giveStars(40);
    int done = 0;
    while (tasks()->current() && done < 40) {
        std::string name = tasks()->current()->name;
        // The next level is offered from the time six tasks are done.
        EXPECT_EQ(D::i<INextLevelOffer>()->isNextLevelOffered(), done >= 6) << "the first day is over";
        ASSERT_TRUE(tasks()->doIt()) << name;
        ASSERT_TRUE(IslandPlayer(*game).finishTask()) << name;
        done++;
    }
    EXPECT_EQ(done, 32);
    EXPECT_EQ(stars(), 0);
    EXPECT_EQ(stateOf("table"), "laid");
    EXPECT_EQ(errors, std::vector<std::string>());
}

// The game ended right after the stars were taken, or while something was being built.
TEST_F(StoryTasksTest, whatWasPaidIsBuiltAfterTheNextStart) {
    giveStars(1);
    ASSERT_TRUE(tasks()->doIt());
    // No time has passed since the payment, so the plank has to be built after this start, without
    // a second star being taken.
    start();
    game->seconds(3);
    EXPECT_EQ(stateOf("pier"), "plank");
    EXPECT_EQ(stars(), 0);
    EXPECT_EQ(tasks()->current()->name, "campfire");
}

}
