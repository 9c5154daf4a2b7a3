#include "app/panel/UIPanelItemsController.h"
#include "core/ports/ILobbyCycleController.h"
#include "lobby/scenarios/WaitTopPanelAnimationScenario.h"
#include "lobby/spare/HintAfterLvlCondition.h"
#include "lobby/spare/PopupScenario.h"
#include "lobby/spare/WaitTopPanelAnimScenarioItem.h"
#include "models/catalogue/LvlModel.h"
#include "models/catalogue/LvlUserData.h"
#include "tests/lobby/IslandTest.h"
#include "ui/popups/PopupManager.h"

namespace game {

class QuietLobbyTest : public IslandTest {
protected:
    static bool isBusy() { return S::di<ILobbyCycleController>()->isSomethingHappening(); }
    static Ref<Popup> popup() { return PopupManager::instance()->activePopup(); }
};

TEST_F(QuietLobbyTest, itKnowsForHowLongNothingHasHappened) {
    auto lobby = S::di<ILobbyCycleController>();
    game->seconds(2);
    EXPECT_GT(lobby->idleTime(), 1.5f);
    lobby->confirmActivityForFrames(3);
    lobby->confirmActivityForFrames(1);
    game->frames(2);
    EXPECT_TRUE(isBusy());
    EXPECT_EQ(lobby->idleTime(), 0);
    game->frames(2);
    EXPECT_FALSE(isBusy());

    for (auto* name : {"QuestLog/questLogPopup", "GameExitPopup"}) {
        PopupManager::instance()->openPopup(name);
        game->seconds(1);
    }
    popup()->closePopup();
    game->seconds(1);
    EXPECT_TRUE(isBusy()) << "one popup is left";
    popup()->closePopup();
    game->seconds(1);
    EXPECT_FALSE(isBusy());
}

TEST_F(QuietLobbyTest, itWaitsForSignsThatSlideAway) {
    game->seconds(1);
    auto panel = S::di<WaitTopPanelAnimationScenario>();
    auto signs = D::i<UIPanelItemsController>();
    panel->addItem(std::make_shared<WaitTopPanelAnimScenarioItem>(
        std::vector{signs->getTutorialObject("gold"), signs->getTutorialObject("lives")}));
    auto waiting = panel->execute();
    game->seconds(1);
    EXPECT_TRUE(waiting.isRunning() && isBusy());
    signs->hide(true);
    game->seconds(1);
    EXPECT_TRUE(waiting.hasEnded());
    EXPECT_FALSE(isBusy());
}

TEST_F(QuietLobbyTest, popupsOfAListComeInTurn) {
    auto list = SceneNode::create("List")->add<PopupScenario>();
    int completed = 0, cancelled = 0;
    list->scenarioCompletedEvent.add([&] { ++completed; });
    list->scenarioCanceledEvent.add([&] { ++cancelled; });
    list->popupNames = {"QuestLog/questLogPopup", "GameExitPopup", "NoSuchPopup", "QuestLog/questLogPopup"};
    list->runScenario();
    for (auto* name : {"QuestLog/questLogPopup", "GameExitPopup"}) {
        game->seconds(1);
        ASSERT_TRUE(PopupManager::instance()->isPopupActive(name));
        popup()->closePopup();
    }
    game->seconds(2);
    EXPECT_FALSE(popup());
    EXPECT_EQ(completed, 0);
    EXPECT_EQ(cancelled, 1);
    EXPECT_THROW(list->runScenario(), Error);
}

TEST_F(QuietLobbyTest, aHintComesOnceWhenTheLevelsBeforeItsOwnAreWon) {
    auto hint = SceneNode::create("Hint")->add<HintAfterLvlCondition>();
    hint->popupResource = "QuestLog/questLogPopup";
    hint->lvlNumber = "3";
    hint->playerPrefsKey = "hint_3";
    auto win = [](const char* level) {
        auto data = D::i<AbstractGEManager>();
        data->getUserDataManager()->applyUDModifications(LvlUserData::createLvlStateModification(
            data->getModelManager()->getModel<LvlModel>(level)->id, LvlUserData::LVL_STATE_COMPLETED));
    };
    win("1");
    EXPECT_FALSE(hint->checkCondition());
    win("2");
    EXPECT_TRUE(hint->startAction());
    game->seconds(1);
    EXPECT_TRUE(popup());
    EXPECT_FALSE(hint->checkCondition());
}

}
