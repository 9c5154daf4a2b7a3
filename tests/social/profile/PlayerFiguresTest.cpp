/*
 * Checks the figures that PlayerFigures::count draws from the player's data: levels won, things
 * restored, the first day and friends helped. The tests don't play; they write the same
 * modifications to the user data that playing would leave, then count. The fixture has the game
 * started and its first talk broken off before a test begins.
 */
#include "social/profile/PlayerFigures.h"

#include "core/ports/IPersistentPrefs.h"
#include "core/steplets/DateTimeProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "data/entities/Player.h"
#include "dialogue/database/QuestModel.h"
#include "dialogue/database/StoryQuests.h"
#include "engine/scene/Scenes.h"
#include "models/catalogue/LvlModel.h"
#include "models/catalogue/LvlUserData.h"
#include "tests/support/QuietStory.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

class PlayerFiguresTest : public testing::Test {
protected:
    PlayerFiguresTest() {
        Scenes::load("Preloader");
        game.seconds(1.5);
        breakOffTalk();
    }
    template<class T> std::shared_ptr<T> model(const std::string& name) {
        return D::i<AbstractGEManager>()->getModelManager()->getModel<T>(name);
    }
    void apply(const UDModifications& changes) { Player::data()->applyUDModifications(changes); }
    // Abandoned is the state that counts as finished here. It is written directly, without going
    // through the steps of the quest.
    void finish(const std::string& quest) {
        apply(
            model<QuestModel>(quest)->questUserData()->createQuestStateModifications(QuestState::Abandoned));
    }

    TestGame game{TestGame::withContent()};
};

// Levels 1, 2, 4, 5 and 6 are won at the first try, which makes 5. Level 3 is lost twice, which
// ends the row of 1 and 2, and its win begins a new one: 3, 4, 5, 6 makes 4. Level 7 breaks that
// again.
TEST_F(PlayerFiguresTest, aWinAfterALossBeginsANewRow) {
    int number = 0;
    for (int tries : {1, 1, 3, 1, 1, 1, 2}) {
        auto level = model<LvlModel>(std::to_string(++number));
        for (int i = 0; i < tries; ++i) apply(level->lvlUD()->createTryModification());
        apply(LvlUserData::createLvlStateModification(level->id, LvlUserData::LVL_STATE_COMPLETED));
        // A try after the win must not count as a loss, or no level would be left as won at first
        // try.
        apply(level->lvlUD()->createTryModification()); // played again, for fun
    }
    // Level 8 is tried but not won, so levelsWon stays at 7.
    apply(model<LvlModel>("8")->lvlUD()->createTryModification());
    auto figures = PlayerFigures::count();
    EXPECT_EQ(figures.levelsWon, 7);
    EXPECT_EQ(figures.levels, 90);
    EXPECT_EQ(figures.wonAtFirstTry, 5);
    EXPECT_EQ(figures.longestRow, 4);
}

TEST_F(PlayerFiguresTest, aThingIsRestoredWithItsLastQuest) {
    std::map<std::string, std::vector<std::string>> quests;
    for (auto& quest : StoryQuests::instance()->quests) quests[quest.thing].push_back(quest.name);
    auto longest = std::ranges::max_element(quests, {}, [](auto& one) { return one.second.size(); })->second;
    // With a single quest the loop would never see a thing that is only partly restored.
    ASSERT_GT(longest.size(), 1u);
    int before = PlayerFigures::count().thingsRestored;
    for (auto& quest : longest) {
        // Checked before each quest is finished, so the last check comes with just one still open.
        EXPECT_EQ(PlayerFigures::count().thingsRestored, before);
        finish(quest);
    }
    EXPECT_EQ(PlayerFigures::count().thingsRestored, before + 1);
}

TEST_F(PlayerFiguresTest, theFirstDayStaysAndFriendsAddUp) {
    auto today = std::chrono::floor<std::chrono::days>(DateTimeProvider::now());
    EXPECT_EQ(PlayerFigures::count().firstDay, today);
    // Moves the clock 40 days on: the first day is remembered, not worked out from the present
    // one.
    DateTimeProvider::setNow(DateTimeProvider::now() + std::chrono::days(40));
    EXPECT_EQ(PlayerFigures::count().firstDay, today);
    PlayerFigures::addHelpedFriends(2);
    EXPECT_EQ(PlayerFigures::count().friendsHelped, 2);
}

}
