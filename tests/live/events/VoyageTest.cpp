// The voyage in the whole game, from the harbour to its last gift.
#include "app/scenes/SceneLoaderManager.h"
#include "core/acts/Act.h"
#include "core/ports/IPersistentPrefs.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/registry/Subclasses.h"
#include "core/steplets/DateTimeProvider.h"
#include "data/sync/ProgressKnowledge.h"
#include "dialogue/running/DialogueManager.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/scene/Scenes.h"
#include "goods/claims/PlayerWallet.h"
#include "level/session/FMInGameCycleController.h"
#include "level/session/IGameSceneLoader.h"
#include "live/events/battlepass/BattlePassEventBuyTicketPopup.h"
#include "live/events/battlepass/BattlePassEventRewardPopup.h"
#include "live/events/battlepass/RuxaBattlePassEventMainPopup.h"
#include "live/events/framework/SinglePlayerEventManager.h"
#include "live/spare/BattlePassBaseAssetController.h"
#include "models/catalogue/LvlModel.h"
#include "presentation/scenarios/LoseScenario.h"
#include "tests/support/Buyer.h"
#include "tests/support/PlannedReminder.h"
#include "tests/support/TestGame.h"
#include "ui/popups/PopupManager.h"

#include <unistd.h>

namespace game {

namespace {

int has(const char* resource) { return PlayerWallet::of(resource)->value(); }

class VoyageTest : public testing::Test {
protected:
    ~VoyageTest() override { std::filesystem::remove_all(folder); }

    // One start of the game with the voyage at hand. Without a folder, or with one that holds no
    // saves yet, it prepares a new player and sets sail; with saves it leaves the voyage as it
    // finds it, which the tests of a restart need.
    struct Play {
        explicit Play(const std::filesystem::path& folder = {}, DateTime now = noon)
            : engine(options(folder)) {
            bool isNew = folder.empty() || !std::filesystem::exists(folder / "ud.json");
            if (isNew) Act::of({"won", "32"})->begin();
            DateTimeProvider::reset(); // the same correction as before wouldn't be stored again
            DateTimeProvider::setNow(now);
            Scenes::load("Preloader");
            // The manager appears only while the loading scene runs; up to 60 half seconds, 30 in
            // all, are given to it.
            for (int i = 0; i < 60 && !D::i<SinglePlayerEventManager>(); ++i) engine.seconds(0.5);
            engine.seconds(3);
            endTalk();
            voyage = D::i<SinglePlayerEventManager>()->getEventByName("battlePass").as<RuxaBattlePassEvent>();
            if (!isNew) return;
            // A voyage may have begun by itself; it is closed first, so that each test starts from
            // one that sail has begun.
            if (voyage->isActive()) D::i<SinglePlayerEventManager>()->debugDeactivateEvent(voyage);
            sail();
        }
        // Begins a voyage of 27 days from the present time of the game, accepts it and marks the
        // lesson as seen, so that miles count and the chart opens without a lesson. Begun at noon
        // on 2 March it ends on the 29th, so a start 30 days later, on 1 April, comes after its
        // end.
        void sail() {
            D::i<SinglePlayerEventManager>()->debugActivateEvent(voyage, DateTimeProvider::now() +
                                                                             std::chrono::days(27));
            engine.seconds(1);
            voyage->acceptEvent();
            voyage->setTutorialShowedValue(BattlePassEvent::tutorName, true);
            closeAll();
        }
        void endTalk() { // one that is broken off begins again
            auto skip = Act::of({"press", "Skip"});
            // Skip is pressed only if nothing hinders it; otherwise the talk is left for the next
            // round of closeAll.
            if (!DialogueManager::isConversationActive() || !skip->obstacle().empty()) return;
            skip->begin();
            engine.seconds(1);
        }
        // Closes one window a round, as closing one may bring up the next. The game runs for at
        // least 5.6 seconds meanwhile (8 times 0.7), and callers repeat it until the state they
        // wait for is there.
        void closeAll() {
            for (int i = 0; i < 8; ++i) {
                engine.seconds(0.7);
                usleep(20000); // saves are made beside the game
                endTalk();
                PopupManager::instance()->closeActivePopup();
            }
        }
        Ref<RuxaBattlePassEventMainPopup> openChart() {
            voyage->openMainPopup();
            engine.seconds(1);
            return Scenes::find<RuxaBattlePassEventMainPopup>();
        }
        static Options options(const std::filesystem::path& folder) {
            Options options = TestGame::withContent();
            options.data = folder;
            return options;
        }
        TestGame engine;
        Ref<RuxaBattlePassEvent> voyage;
    };

    static constexpr DateTime noon{std::chrono::sys_days(std::chrono::year(2027) / 3 / 2) +
                                   std::chrono::hours(12)};
    const std::filesystem::path folder = testing::TempDir() + "voyage-" + std::to_string(getpid());
};

}

TEST_F(VoyageTest, aLevelBringsMilesByItsTriesAndTheChartShowsThem) {
    Play play;
    auto enter = [&] {
        D::i<IGameSceneLoader>()->loadLevel(
            D::i<AbstractGEManager>()->getModelManager()->getModel<LvlModel>("2"));
        play.engine.seconds(9);
        return S::di<FMInGameCycleController>();
    };
    // Only a level that is left after a move counts as a try and lowers the miles of the next win.
    auto leave = [&](const Ref<FMInGameCycleController>& session, bool withMove) {
        if (withMove) {
            auto swap = session->availableShuffles().at(0);
            session->swap(swap.sourceCellPosition, swap.targetCellPosition);
            play.engine.seconds(2);
        }
        session->node()->get<LoseScenario>()->breakInGame();
        play.engine.seconds(3);
    };
    leave(enter(), false); // a look is no try
    EXPECT_EQ(play.voyage->scoreReward(), 3);
    leave(enter(), true);
    EXPECT_EQ(play.voyage->scoreReward(), 2);
    auto session = enter();
    auto swap = session->availableShuffles().at(0);
    session->swap(swap.sourceCellPosition, swap.targetCellPosition);
    play.engine.seconds(2);
    EXPECT_EQ(play.voyage->getPreLosePopupName(), play.voyage->preLosePopupName)
        << "2 now, 1 at the next try";
    // The win on the second try brings the 2 miles that scoreReward showed before it, not the 3 of
    // a first one.
    session->winToWin();
    EXPECT_EQ(play.voyage->levelsProgress(), 2);
    EXPECT_EQ(play.voyage->scoreReward(), 3) << "the next level begins anew";
    SceneLoaderManager::instance()->loadScene("Lobby");
    play.engine.seconds(4);
    play.closeAll();
    auto chart = play.openChart();
    ASSERT_TRUE(chart);
    play.engine.seconds(2);
    EXPECT_EQ(chart->progressLabel->text, "2/4");
}

TEST_F(VoyageTest, theLessonOfTheChartBeginsAnewAfterAnotherWindowAndEndsWithBack) {
    Play play;
    // sail has marked the lesson as seen; taking this back lets it start with the chart.
    play.voyage->setTutorialShowedValue(BattlePassEvent::tutorName, false);
    auto chart = play.openChart();
    ASSERT_TRUE(chart);
    auto lesson = chart->hintController->tutorials[0]->node();
    PopupManager::instance()->openPopup("fm_GetLifesPopup"); // while the view still moves
    play.engine.seconds(1);
    PopupManager::instance()->closeActivePopup();
    play.engine.seconds(5);
    ASSERT_TRUE(chart->hintController->isTutorialRunned());
    EXPECT_TRUE(lesson->child(0)->isActiveInTree()) << "its words are there";
    // While the lesson runs, the close button leaves the chart open and busy. Back ends the
    // lesson, and only then does the same button close the window, after which the reference is
    // empty.
    chart->onCloseButton();
    ASSERT_TRUE(chart->isBusy());
    Input::simulate().key(Key::Back);
    play.engine.seconds(2);
    EXPECT_FALSE(lesson->isActive());
    chart->onCloseButton();
    play.engine.seconds(1);
    EXPECT_FALSE(chart);
    ASSERT_TRUE(play.voyage->receiveReward(0, false));
    play.voyage->addScore(3);
    EXPECT_EQ(play.voyage->levelsProgress(), 3) << "won levels count without the lesson";
    play.openChart();
    EXPECT_TRUE(play.voyage->isTutorCompleted()) << "there is nothing left in the harbour";
}

TEST_F(VoyageTest, aTapTakesAGiftOnce) {
    Play play;
    // The first stop takes 4 miles and the second 5, so 2 are left on the way to the third. Index
    // 0 is the harbour, so index 2 below is the second stop.
    play.voyage->addScore(4 + 5 + 2);
    auto chart = play.openChart();
    ASSERT_TRUE(chart);
    play.engine.seconds(6);
    EXPECT_EQ(play.voyage->currentStageIndex(), 2) << "the boat has passed two stops";
    EXPECT_EQ(play.voyage->levelsProgress(), 2);
    int gold = has("gold");
    auto gift = chart->rewardContainers()[2]->view->takeButton->node();
    Input::simulate().tap(gift);
    // The second tap comes three frames after the first and the third four seconds later, so both
    // a quick double tap and a late one are tried; the gold may rise by 30 just once.
    play.engine.frames(3);
    Input::simulate().tap(gift);
    play.engine.seconds(4);
    Input::simulate().tap(gift);
    play.engine.seconds(4);
    EXPECT_EQ(has("gold"), gold + 30);
    EXPECT_FALSE(play.voyage->receiveReward(2, false));
    EXPECT_FALSE(play.voyage->receiveReward(3, false)) << "the boat isn't there yet";
    EXPECT_FALSE(play.voyage->receiveReward(2, true)) << "there is no ticket";
}

TEST_F(VoyageTest, thePlayerIsRemindedOfAGiftThatWaitsUntilAllAreTaken) {
    Play play;
    auto hours = [&] {
        play.engine.seconds(1);
        auto minutes = minutesUntilReminder("voyage_gift");
        // Whole hours, with 0 also for no reminder; one that is less than an hour ahead would read
        // the same.
        return minutes ? *minutes / 60 : 0;
    };
    play.voyage->addScore(3);
    // The untaken gift of the harbour alone plans nothing while the first stop is out of reach, at
    // 3 of 4 miles; once that stop has been passed it does, as the check after its gift shows.
    EXPECT_EQ(hours(), 0);
    play.voyage->addScore(1);
    EXPECT_EQ(hours(), 24) << "the boat can sail to the first stop";
    play.voyage->completeStage();
    play.voyage->receiveReward(1, false);
    EXPECT_EQ(hours(), 24) << "that of the harbour is left";
    play.voyage->receiveReward(0, false);
    EXPECT_EQ(hours(), 0);
    D::i<PurchaseJournal>()->deliver({.product = "battle_pass_ticket", .transaction = "7"}, {});
    EXPECT_EQ(hours(), 24) << "the second gift of the first stop is the player's, too";
}

// Whoever wanted it may be gone, or the store delivers much later.
TEST_F(VoyageTest, aDeliveredTicketOpensItsRowAndGivesLivesUntilTheEnd) {
    Play play;
    // Two lives less at the start let the 8 below show that the lives are filled up to the new
    // maximum; a full 5 with 3 added would read the same.
    PlayerWallet::add("life", -2);
    play.voyage->addScore(9);
    // The 9 miles are the 4 and 5 of the first two stops; the loop sails on until completeStage
    // refuses.
    while (play.voyage->completeStage()) {
    }
    D::i<PurchaseJournal>()->deliver({.product = "battle_pass_ticket", .transaction = "7"}, {});
    play.engine.seconds(1);
    auto life = PlayerWallet::of("life");
    EXPECT_TRUE(play.voyage->isGoldStatus());
    EXPECT_EQ(has(BattlePassEvent::ticketResource), 0);
    EXPECT_EQ(life->value(), 8);
    EXPECT_EQ(life->incrementalMaxValue(), 8);
    int hammers = has("boostHammer");
    EXPECT_TRUE(play.voyage->receiveReward(2, true));
    EXPECT_EQ(has("boostHammer"), hammers + 2);

    // The end is raised by hand and the clock doesn't jump, so the status is expected to fall only
    // within the rounds of closeAll that follow.
    play.voyage->timer()->timeOutEvent().raise(play.voyage->timer().get());
    for (int i = 0; i < 20 && play.voyage->isGoldStatus(); ++i) play.closeAll();
    EXPECT_FALSE(play.voyage->isGoldStatus());
    EXPECT_EQ(life->value(), 8) << "they stay until they are used";
    EXPECT_EQ(life->incrementalMaxValue(), 5);

    D::i<PurchaseJournal>()->deliver({.product = "battle_pass_ticket", .transaction = "8"}, {});
    play.engine.seconds(1);
    EXPECT_EQ(has(BattlePassEvent::ticketResource), 1) << "it waits for the next voyage";
    play.sail();
    EXPECT_TRUE(play.voyage->isGoldStatus());
}

TEST_F(VoyageTest, aTicketThatComesAfterTheEndIsForTheNextVoyageUnlessAStopWasReached) {
    // 3 miles are one short of the first stop and 4 just reach it, which decides whether the
    // bought ticket still has gifts to give.
    for (int miles : {3, 4}) {
        SCOPED_TRACE(miles);
        Play play;
        play.voyage->addScore(miles);
        play.voyage->openEventPopup("BattlePass/BattlePassBuyTicket");
        play.engine.seconds(1);
        auto shop = Scenes::find<BattlePassEventBuyTicketPopup>();
        ASSERT_TRUE(shop);
        shop->productController->tryPurchaseProduct();
        // Real pauses between the frames give work beside the game time to finish, and the limit
        // of 3000 rounds keeps a question that isn't put from hanging the test.
        for (int i = 0; i < 3000 && !Buyer::isAsked(); ++i) play.engine.frames(1), usleep(300);
        // The voyage ends between the question and the purchase, so the ticket is delivered to a
        // voyage that is already over.
        play.voyage->timer()->timeOutEvent().raise(play.voyage->timer().get());
        play.engine.seconds(1);
        ASSERT_TRUE(shop) << "it waits for the store";
        Buyer::tap("BuyNow");
        for (int i = 0; i < 3000 && shop; ++i) play.engine.frames(1), usleep(300);
        Ref<BattlePassEventRewardPopup> window;
        for (int i = 0; i < 100 && !window; ++i) {
            play.engine.seconds(0.1);
            window = PopupManager::instance()->activePopup().as<BattlePassEventRewardPopup>();
        }
        ASSERT_TRUE(window);
        bool isUsed = miles == 4;
        EXPECT_EQ(window->goods->node()->isActiveInTree(), isUsed) << "never a sum of nothing";
        EXPECT_EQ(window->place->childCount(), isUsed ? 2u : 0u) << "of the harbour and the first stop";
        EXPECT_EQ(has(BattlePassEvent::ticketResource), !isUsed);
        for (int i = 0; i < 20 && play.voyage->isFinished(); ++i) play.closeAll();
        play.sail();
        EXPECT_EQ(play.voyage->isGoldStatus(), !isUsed);
    }
}

TEST_F(VoyageTest, aTicketThatTheNextStartFindsAfterTheEndIsForTheNextVoyage) {
    {
        Play play(folder);
        PlayerWallet::add(BattlePassEvent::ticketResource, 1);
        play.engine.seconds(2);
    }
    Play play(folder, noon + std::chrono::days(30));
    // An ended voyage may still be active until its windows are closed, so the time left is asked
    // as well.
    auto hasBegun = [&] { return play.voyage->isActive() && play.voyage->secondsToEnd() > 0; };
    for (int i = 0; i < 20 && !hasBegun(); ++i) play.closeAll();
    ASSERT_TRUE(hasBegun());
    play.engine.seconds(1);
    EXPECT_TRUE(play.voyage->isGoldStatus());
}

TEST_F(VoyageTest, milesCountOnceThePlayerHasComeAboard) {
    Play play;
    struct {
        bool hasAccepted, knowsChart;
        int stops, miles;
    } cases[] = {{false, false, 0, 0}, {true, false, 0, 3}, {false, true, 0, 3}, {true, true, 20, 0}};
    // All cases use one voyage, so each sets the progress, the acceptance and the lesson anew.
    // Either acceptance or the lesson suffices for the 3 miles; with neither, or with all stops
    // reached, addScore brings 0.
    for (auto& [hasAccepted, knowsChart, stops, miles] : cases) {
        SCOPED_TRACE(stops + miles);
        play.voyage->debugSetProgress(stops ? 165 : 0);
        play.voyage->setIntUserDataValue("Accepted", hasAccepted ? 1 : -1);
        play.voyage->setTutorialShowedValue(BattlePassEvent::tutorName, knowsChart);
        play.voyage->addScore(3);
        EXPECT_EQ(play.voyage->levelsProgress(), miles);
        EXPECT_EQ(play.voyage->takesMiles(), miles > 0) << "what a tournament's window asks";
    }
}

TEST_F(VoyageTest, theTicketStaysThoughADeviceThatKnowsNothingOfItStoresItsProgressLater) {
    {
        Play play(folder);
        // Taken before the ticket is used; storing it again below puts back a progress that lacks
        // the ticket.
        std::string without = D::i<IPersistentPrefs>()->getString("battlePassProgress", "");
        PlayerWallet::add(BattlePassEvent::ticketResource, 1);
        play.voyage->onSceneChanged();
        EXPECT_TRUE(play.voyage->isGoldStatus());
        D::i<IPersistentPrefs>()->setString("battlePassProgress", without);
        play.engine.seconds(1);
    }
    Play play(folder);
    EXPECT_TRUE(play.voyage->isGoldStatus());
    // The status doesn't come from a ticket that is used a second time: the wallet still holds
    // none.
    EXPECT_EQ(has(BattlePassEvent::ticketResource), 0);
}

TEST_F(VoyageTest, itsEndPaysOnceWhatWasEarnedAndNotTakenAlsoWhileTheGameWasClosed) {
    int gold = 0;
    {
        Play play(folder);
        // Of these 31 miles 28 go into five stops and 3 are left over. The harbour's gift is taken
        // by hand below, so those of the five stops remain for the end.
        play.voyage->addScore(4 + 5 + 6 + 6 + 7 + 3); // to the fifth stop
        while (play.voyage->completeStage()) {
        }
        ASSERT_TRUE(play.voyage->receiveReward(0, false));
        gold = has("gold");
        // Who comes back after days also finds gold for that, but not twice for the same level.
        D::i<IPersistentPrefs>()->setInt("levelWonSinceGift", 0);
        play.engine.seconds(2);
    }
    auto isSumShown = [] {
        auto popup = PopupManager::instance()->activePopup();
        return popup && popup.as<BattlePassEventRewardPopup>();
    };
    // The first start finds the ended voyage, pays and shows the sum; the second must find it
    // settled, so it waits for no window and expects the same gold.
    for (int start = 0; start < 2; ++start) {
        Play play(folder, noon + std::chrono::days(30));
        for (int i = 0; i < 60 && !start && !isSumShown(); ++i) {
            play.engine.seconds(0.7);
            play.endTalk();
            auto other = PopupManager::instance()->activePopup();
            // Other windows are closed so that the sum gets its turn; the sum itself has to stay
            // open for the check.
            if (other && !isSumShown()) other->closePopup();
        }
        EXPECT_EQ(has("gold"), gold + 30 + 30) << "of the second and the fifth stop";
        EXPECT_EQ(isSumShown(), !start) << "with their sum";
        for (int i = 0; i < 20 && play.voyage->currentStageIndex(); ++i) play.closeAll();
        EXPECT_EQ(play.voyage->currentStageIndex(), 0) << "the next voyage has begun";
        EXPECT_EQ(has("gold"), gold + 60);
        play.engine.seconds(2);
    }
}

// Joining takes the ticket from either side and the farther stop: "14 False 3" and "14 True 1"
// become "14 True 3". Nothing is joined where both sides agree on the ticket, where their ends
// differ or where one side is empty.
TEST(VoyageTicketTest, isNotLostWhenTwoProgressesBecomeOne) {
    struct {
        const char *account, *device, *joined; // end, ticket, stop; nothing: the later one counts
    } cases[] = {
        {"14 False 3", "14 True 1", "14 True 3"}, {"14 True 3", "14 False 5", "14 True 5"},
        {"14 True 3", "14 True 5", ""},           {"14 False 3", "14 False 5", ""},
        {"14 False 0", "02 True 5", ""},          {"", "14 True 5", ""},
    };
    auto progress = [](const std::string& text) {
        if (text.empty()) return text;
        auto parts = Text::split(text, " ");
        JSONClass json;
        json["EndDateTime"] = parts[0];
        json["goldenTicket"] = parts[1];
        json["stage"] = parts[2];
        return json.toString();
    };
    for (auto& [account, device, joined] : cases) {
        std::string all;
        // Asks all the experts and strings their answers together, so a second one that answers
        // for this key would spoil the comparison.
        for (auto& expert : Subclasses<ProgressKnowledge>::make())
            all += expert->join("battlePassProgress", progress(account), progress(device), true).value_or("");
        EXPECT_EQ(all, progress(joined)) << account << " and " << device;
    }
}

TEST_F(VoyageTest, whoHasThePerchGetsGoldInItsPlace) {
    Play play;
    PlayerWallet::add(BattlePassEvent::ticketResource, 1);
    // The call makes the voyage use the ticket in the wallet at once, which the gift from the
    // ticket's row below needs.
    play.voyage->onSceneChanged();
    play.voyage->debugSetProgress(165);
    EXPECT_TRUE(play.voyage->isAllStagesCompleted());
    int gold = has("gold");
    EXPECT_TRUE(play.voyage->receiveReward(10, true));
    EXPECT_EQ(has("perch"), 1);
    EXPECT_EQ(has("gold"), gold);
    D::i<SinglePlayerEventManager>()->debugDeactivateEvent(play.voyage);
    // Forty days on lies past the 27 of the first voyage, so the next one gets another end and its
    // gifts can be taken anew.
    DateTimeProvider::setNow(noon + std::chrono::days(40));
    play.sail();
    PlayerWallet::add(BattlePassEvent::ticketResource, 1);
    play.voyage->onSceneChanged();
    play.voyage->debugSetProgress(165);
    EXPECT_TRUE(play.voyage->receiveReward(10, true));
    EXPECT_EQ(has("gold"), gold + 200);
    EXPECT_EQ(has("perch"), 1);
}

// What others may build on: a chart whose stops stand below each other, chests, and the ticket in somebody else's window.
TEST_F(VoyageTest, itsPiecesWorkInOtherWindowsToo) {
    Play play;
    auto chart = play.openChart();
    ASSERT_TRUE(chart);
    play.engine.seconds(2);
    auto list = SceneNode::create("List", chart->node());
    list->add<UiRect>()->setSizeDelta({400, 600});
    auto rows = SceneNode::create("Rows", list);
    rows->add<UiRect>()->setSizeDelta({400, 4200});
    auto focus = list->add<BattlePassFocusUpdateController>();
    focus->scrollRect = list->add<ScrollView>();
    focus->scrollRect->content = rows->get<UiRect>();
    auto upright = SceneNode::create("Upright", chart->node())->add<BattlePassEventMainPopup>();
    upright->focusUpdateController = focus;
    upright->stageContainerTemplate =
        instantiate(chart->stageContainerTemplate->node(), rows)->get<BattlePassPopupRewardViewContainer>();
    // The second chart borrows these parts from the open one; they are set before objectiveInit,
    // which builds its 21 containers, the harbour and 20 stops.
    upright->pbController = chart->pbController;
    upright->progressLabel = chart->progressLabel;
    upright->blob = chart->blob;
    upright->objectiveInit({Value(Ref<BaseSinglePlayerEvent>(play.voyage))});
    ASSERT_EQ(upright->rewardContainers().size(), 21u);
    EXPECT_GT(upright->rewardContainers()[3]->node()->localPosition().y,
              upright->rewardContainers()[4]->node()->localPosition().y);
    // The position is 1 at the top of the list and 0 at its bottom, so the first and the last stop
    // test both ends of the scrolling.
    upright->focusOn(0, 0);
    EXPECT_NEAR(focus->scrollRect->position().y, 1, 0.01);
    upright->focusOn(20, 0);
    EXPECT_NEAR(focus->scrollRect->position().y, 0, 0.01);

    auto chests = SceneNode::create("Chests")->add<BattlePassChestsProvider>();
    chests->goldChests = {SceneNode::create("First"), SceneNode::create("Second")};
    // Both begin hidden, so the active second chest below can only come from the check.
    for (auto& chest : chests->goldChests) chest->setActive(false);
    EXPECT_FALSE(chests->checkChestNecessity(7, true));
    EXPECT_FALSE(chests->checkChestNecessity(10, false)) << "this row has none";
    EXPECT_TRUE(chests->checkChestNecessity(10, true));
    EXPECT_TRUE(chests->goldChests[1]->isActive());

    auto sell = [&] {
        auto place = SceneNode::create("Place", chart->node());
        // The place is inactive while the component is added, so its asset is set before it comes
        // to life and can make the window from it.
        place->setActive(false);
        place->add<BattlePassInshopController>()->battlePassAsset = {
            "Ticket", "Popups/BattlePass/BattlePassBuyTicket", "battlePass"};
        place->setActive(true);
        play.engine.seconds(0.5);
        return place;
    };
    auto window = sell()->inChildren<BattlePassEventBuyTicketPopup>();
    ASSERT_TRUE(window);
    EXPECT_EQ(window->productController->product()->name(), "battle_pass_ticket");
    PlayerWallet::add(BattlePassEvent::ticketResource, 1);
    play.voyage->onSceneChanged();
    EXPECT_FALSE(sell()->isActive()) << "the player has it";
}

}
