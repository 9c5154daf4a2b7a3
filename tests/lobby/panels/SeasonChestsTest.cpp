// A season of 30 chest levels beside the main one.
#include "lobby/panels/SeasonChests.h"
#include "data/entities/Player.h"
#include "lobby/panels/ChestProgressController.h"
#include "lobby/panels/ChestsAwardPopup.h"
#include "lobby/panels/ChestsPopup.h"
#include "lobby/panels/LobbyTopPanelController.h"
#include "models/catalogue/LvlUserData.h"
#include "tests/lobby/IslandTest.h"
#include "tests/lobby/start/ChestSeason.h"
#include "tests/support/PlannedReminder.h"
#include "ui/popups/PopupManager.h"

namespace game {

class SeasonChestsTest : public IslandTest {
protected:
    // The game is closed before the season is written to its folder and started again after it, so
    // that the new game loads the added levels.
    void SetUp() override {
        IslandTest::SetUp();
        game.reset();
        addChestSeason(folder);
        start();
        game->seconds(1);
    }
    // Completes the levels from first to last, both included. The season's ids are 9000 plus the
    // level number, so win(4, 18) completes 9004 to 9018. The two frames let the game react before
    // the test looks.
    void win(int first, int last) {
        for (int i = first; i <= last; ++i)
            Player::data()->applyUDModifications(
                LvlUserData::createLvlStateModification(9000 + i, LvlUserData::LVL_STATE_COMPLETED));
        game->frames(2);
    }
    // Plays the idle queue's part until nothing more is due. Gives the gold of each award.
    std::vector<int> takeAwards() {
        // Each round runs the controller once and notes the gold gained if an award popup opened.
        // A round without a popup adds nothing, so a visit with nothing due gives an empty list.
        std::vector<int> awards;
        auto chests = S::di<ChestProgressController>();
        // The flag starts as false, so the controller is executed at least once, even when it is
        // removable from the start.
        for (bool isDone = false; !isDone; isDone = chests->isRemovable()) {
            int before = gold();
            bool isFinished = false;
            // The handler captures isFinished by reference, and that variable ends with the round.
            // Clearing first keeps a handler of an earlier round from writing to a dead variable.
            chests->executionFinished.clear();
            chests->executionFinished.add([&] { isFinished = true; });
            chests->execute();
            game->seconds(1);
            if (auto popup = PopupManager::instance()->activePopup().as<ChestsAwardPopup>()) {
                popup->click();
                popup->click();
                game->seconds(0.5);
                // The balance grows at once while the label keeps the old amount until the coins
                // land, so both are compared with the value from before.
                EXPECT_EQ(shownGold(), std::to_string(before)) << "the coins are still on their way";
                awards.push_back(gold() - before);
            }
            game->seconds(2.5);
            EXPECT_EQ(shownGold(), std::to_string(gold()));
            EXPECT_TRUE(isFinished);
        }
        return awards;
    }
    static std::string shownGold() {
        return D::i<LobbyTopPanelController>()->viewOf("gold")->resourceValueLabel->textCounter->text;
    }
    using Awards = std::vector<int>;
};

TEST_F(SeasonChestsTest, comeAfterThe3rdThe8thAndThe15thLevel) {
    EXPECT_EQ(takeAwards(), Awards{});
    win(1, 2);
    EXPECT_EQ(takeAwards(), Awards{});
    win(3, 3);
    EXPECT_EQ(takeAwards(), Awards{50});
    EXPECT_EQ(takeAwards(), Awards{});
    win(4, 18); // in a row, without the lobby
    // The chests repeat every 15 levels: levels 4 to 18 pass the 8th, the 15th and the 18th, which
    // is the 3rd of the second round. Several chests earned together are given one by one, in
    // level order.
    EXPECT_EQ(takeAwards(), (Awards{80, 150, 50}));
    win(19, 30);
    // Levels 19 to 30 pass the 23rd and the 30th, the 8th and 15th of the second round. With the
    // four before them that makes six taken.
    EXPECT_EQ(takeAwards(), (Awards{80, 150}));
    EXPECT_EQ(SeasonChests::taken(), 6);
}

TEST_F(SeasonChestsTest, whileTheNextLevelWaitsTheButtonShowsForHowLong) {
    auto button = S::di<ChestProgressController>()->buttonChest;
    win(1, 5);
    button->levelsCompleteInEpisode = 5;
    button->setUp(SeasonChests::nextLevel());
    game->frames(2);
    EXPECT_EQ(button->timerValue(), 0);
    EXPECT_EQ(minutesUntilReminder("have_chests"), 46 * 60) << "not at midnight";
    button->click();
    game->seconds(1);
    auto popup = PopupManager::instance()->activePopup().as<ChestsPopup>();
    ASSERT_TRUE(popup);
    EXPECT_EQ(popup->keyCountLabel->text, "5/15");
    // Five levels are past the chest at 3 but short of the one at 8, so the first is open and the
    // second closed.
    EXPECT_TRUE(popup->chestsOpened[0]->isActive() && popup->chestsClosed[1]->isActive());
    EXPECT_EQ(popup->resourceFactory->node()->allInChildren<ResourceView>().size(), 2u);
    popup->closePopup();
    game->seconds(1);

    D::i<BaseResourcesController>()->setResourceValue("wheelSpin", 0);
    game->frames(3);
    // The tolerance of 2 covers the time that passes in the frames before the check.
    EXPECT_NEAR(button->timerValue(), 3600, 2);
    EXPECT_TRUE(button->timerView->label->node()->isActiveInTree());
    button->click();
    game->seconds(1);
    popup = PopupManager::instance()->activePopup().as<ChestsPopup>();
    ASSERT_TRUE(popup);
    EXPECT_FALSE(popup->playButton->interactable);
    EXPECT_EQ(popup->timerLabel->text, "1 h 0 min");

    // Setting up again plans the reminder from the running wait: 3600 seconds are 60 minutes. It
    // also takes the place of have_chests, so the two don't both remain.
    button->setUp(SeasonChests::nextLevel()); // as in the next visit
    EXPECT_EQ(minutesUntilReminder("chest_awaiting"), 60);
    EXPECT_FALSE(minutesUntilReminder("have_chests"));
    // Without a next level there is nothing to wait for, and the planned reminder is withdrawn.
    button->setUp(nullptr);
    EXPECT_FALSE(minutesUntilReminder("chest_awaiting"));
}

}
