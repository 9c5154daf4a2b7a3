/*
 * Plays through the popups around a level with the shipped content: goals, win, offer of more
 * moves, loss and leaving. A test fills the wallet, opens a popup through the fixture's helpers,
 * presses buttons by their node path and lets game time pass, since animations, purchases and
 * scene changes take effect over time. Whatever a popup answers when it closes is collected in one
 * list, in order of closing, and compared at the end. The waits are part of what is checked:
 * several tests look at a state in the middle of an animation, so changing a duration can break
 * them.
 */
#include "core/acts/Act.h"
#include "core/log/DebugModel.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/resources/BaseResourcesController.h"
#include "engine/device/Screen.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "engine/ui/Button.h"
#include "goods/claims/PlayerWallet.h"
#include "level/session/FMInGameCycleController.h"
#include "level/session/IGameSceneLoader.h"
#include "level/session/LobbyToInGamePasser.h"
#include "models/catalogue/ILevelsProfile.h"
#include "models/catalogue/LvlUserData.h"
#include "presentation/hud/LevelHud.h"
#include "presentation/popups/LevelTargetsPopup.h"
#include "presentation/popups/LosePopup.h"
#include "presentation/popups/MechanicPopupsProvidersContainer.h"
#include "presentation/popups/PreExitPopup.h"
#include "presentation/popups/PreLosePopup.h"
#include "presentation/popups/WinPopup.h"
#include "presentation/spare/ChestWinPopup.h"
#include "presentation/spare/CocktailWinPopup.h"
#include "tests/support/QuietStory.h"
#include "tests/support/TestGame.h"
#include "ui/popups/PopupManager.h"

#include <gtest/gtest.h>

namespace game {

namespace {

// Stands in for an event that warns a player who is about to give up. The name is static, so a
// test can set it without having the instance, and it outlives the test that set it.
class Tournament : public IMechanicPopupProvider {
public:
    static inline std::string popup; // shown once
    std::string getPopupName(GameState state, const LvlModel&) override {
        // The exchange empties the name as it is handed out, so a second warning needs a new
        // assignment. Other states get an empty name and leave the stored one where it is.
        return state == GameState::Prelose ? std::exchange(popup, "") : "";
    }
    static void describe(Describe<Tournament>&);
};
DESCRIBE(Tournament) { d.base<IMechanicPopupProvider>().creates<IMechanicPopupProvider>(); }

// The game as it ships, in the lobby or in a level with all boosts open.
class LevelPopupsTest : public testing::Test {
protected:
    // Gold starts at 0 so that the tests can count exact amounts. The three boosts are marked as
    // given, since otherwise opening the goals could add free ones to the wallet and choose them.
    LevelPopupsTest() : game(TestGame::withContent()) {
        Scenes::load("Preloader");
        game.seconds(1.5);
        breakOffTalk();
        DebugModel::disableHints = true;
        D::i<BaseResourcesController>()->setResourceValue("gold", 0);
        popups = PopupManager::instance();
        level = D::i<AbstractGEManager>()->getModelManager()->getModel<LvlModel>("23");
        for (auto& boost : {"amuletMoves", "horn", "amuletBomb"}) markAsGiven(boost, 1);
    }
    // For "horn" the key is "horn_12". A test that wants to see the gift itself sets it back to 0
    // before it opens the goals.
    static void markAsGiven(const std::string& boost, int isGiven) {
        D::i<IPersistentPrefs>()->setInt(boost + std::string("_12"), isGiven);
    }

    // The flag is static and would otherwise stay set for tests that run later in the same
    // process.
    ~LevelPopupsTest() { DebugModel::disableHints = false; }

    int amount(const std::string& resource) { return PlayerWallet::of(resource)->value(); }
    // Raises the click directly, without a touch and without looking whether the button is shown.
    // Where visibility matters, the test has to check it for itself.
    void press(const Ref<Popup>& popup, const std::string& button) {
        popup->node()->at(button)->get<Button>()->onClick.raise();
    }
    // When it closes, its answer is read, as the scenarios do it.
    template<class T>
    Ref<T> open(const std::string& name, Action<Ref<Popup>> opened, bool (*answer)(const T&) = nullptr) {
        // Without an answer function a closing still adds false, so the length of the list tells
        // how many popups opened this way have closed.
        auto onClosed = [=, this](const Ref<Popup>& popup) {
            answers.push_back(answer && answer(*popup.as<T>()));
        };
        popups->openPopup(name, {.opened = std::move(opened), .closed = onClosed});
        // Long enough for the popup to be up. The result is empty if nothing is open by then,
        // which is how a refused popup is recognised.
        game.seconds(0.6);
        return popups->activePopup().as<T>();
    }
    Ref<LevelTargetsPopup> openTargets() {
        return open<LevelTargetsPopup>(LevelTargetsPopup::blueprintName, LevelTargetsPopup::level(level));
    }
    Ref<WinPopup> openWin() {
        // The reward is in the wallet before the popup opens, and the popup is merely told the
        // sum. Its counters therefore have to work out what was there before.
        PlayerWallet::add("gold", 40);
        auto setUp = [this](const Ref<Popup>& popup) { popup.as<WinPopup>()->setUpWinPopup(level, 40); };
        return open<WinPopup>("levelCompleteStarPopup", setUp,
                              [](const WinPopup& popup) { return popup.isNextLvlRequest(); });
    }
    Ref<PreLosePopup> openPreLose(const Ref<FMInGameCycleController>& session, int counter) {
        // Far more than a level holds, so that the moves or seconds are used up whatever it
        // started with. The tests expect exactly 5 after buying 5, so nothing of the excess may be
        // carried over as a debt.
        session->currentInGameResources()[0]->modifyAmount(-100);
        auto setUp = [=](const Ref<Popup>& popup) { popup.as<PreLosePopup>()->setup(*session, counter); };
        return open<PreLosePopup>("PreLosePopup", setUp, [](const PreLosePopup& popup) {
            return popup.getPreLoseController()->isOverchargingInGameResource();
        });
    }
    // The controller belongs to the scene of the level, so it is asked for after loading. Keep the
    // returned one no longer than that scene: another call brings a new level.
    Ref<FMInGameCycleController> enterLevel() {
        D::i<IGameSceneLoader>()->loadLevel(level);
        game.seconds(4); // its goals are told first
        return S::di<FMInGameCycleController>();
    }

    TestGame game;
    Ref<PopupManager> popups;
    std::shared_ptr<LvlModel> level;
    std::vector<bool> answers; // of those that were closed
};

}

TEST_F(LevelPopupsTest, withoutALevelNeitherItsGoalsNorItsLossAreShown) {
    // No level is handed over and none is running, so both must give up by themselves. The time
    // scale shows that a refused popup doesn't leave the game paused.
    for (auto* name : {LevelTargetsPopup::blueprintName, "LosePopup"}) {
        EXPECT_FALSE(open<Popup>(name, {})) << name;
        EXPECT_EQ(Time::scale(), 1);
    }
    EXPECT_EQ(answers.size(), 2u) << "who waits for the popup goes on";
    // The same popup does open in the lobby once it is given a level.
    EXPECT_TRUE(openTargets());
}

TEST_F(LevelPopupsTest, aLevelStartsWithTheBoostsThatWereChosen) {
    PlayerWallet::add("amuletMoves", 2);
    PlayerWallet::add("horn", 1);
    PlayerWallet::add("amuletBomb", 1);
    auto targets = openTargets();
    // The buttons have names of their own: Moves stands for "amuletMoves", Ball for "horn" and
    // Bomb for "amuletBomb".
    press(targets, "Panel/Boosts/Moves");
    press(targets, "Panel/Boosts/Ball");
    press(targets, "Panel/Play");
    game.seconds(5);

    auto session = S::di<FMInGameCycleController>();
    EXPECT_EQ(session->currentLvl(), level);
    auto& moves = *session->currentInGameResources()[0];
    // The chosen boosts already work on the board, with 3 more moves and one multicolour block,
    // although the wallet hasn't paid for them yet.
    EXPECT_EQ(moves.amount(), moves.inGameResourceModel->startAmount() + 3);
    auto count = [&](const char* view) {
        return std::ranges::count_if(session->grid()->globalCellPositionList(),
                                     [&](auto& position) { return position->containsBlock(view); });
    };
    EXPECT_EQ(count("multicolorBlock"), 1);
    EXPECT_EQ(count("tntBombBlockView"), 0) << "wasn't chosen";
    EXPECT_EQ(amount("amuletMoves"), 2) << "who leaves now keeps them";
    // The first move is what charges the boosts. One of the 2 "amuletMoves" goes, the single horn
    // goes, and the bomb that wasn't chosen stays.
    auto swap = session->availableShuffles().at(0);
    session->swap(swap.sourceCellPosition, swap.targetCellPosition);
    game.seconds(1);
    EXPECT_EQ(amount("amuletMoves"), 1);
    EXPECT_EQ(amount("horn"), 0);
    EXPECT_EQ(amount("amuletBomb"), 1);
}

TEST_F(LevelPopupsTest, withoutLivesTheirPopupOpensAndTheChoiceStays) {
    // Takes the full five lives, so Play can't start the level and must offer lives instead.
    PlayerWallet::add("life", -5);
    PlayerWallet::add("horn", 1);
    PlayerWallet::add("gold", 100);
    auto targets = openTargets();
    press(targets, "Panel/Boosts/Ball");
    press(targets, "Panel/Play");
    game.seconds(1);
    ASSERT_TRUE(popups->isPopupActive("GetLifes/fm_GetLifesPopup"));
    press(popups->activePopup(), "Panel/Waiting/Buttons/Buy");
    game.seconds(1);
    EXPECT_EQ(amount("life"), 5);
    EXPECT_EQ(amount("gold"), 0);
    // The goals waited below the offer and are the same popup as before, so the horn is still
    // chosen. Buying lives doesn't start the level by itself; that takes another press on Play.
    ASSERT_EQ(popups->activePopup(), targets);
    EXPECT_EQ(targets->startBoostUsage(), std::vector<std::string>{"horn"});
    EXPECT_EQ(Scenes::activeName(), "Lobby");
}

TEST_F(LevelPopupsTest, aBoughtBoostIsChosenAfterAMoment) {
    PlayerWallet::add("gold", 240);
    auto targets = openTargets();
    // For Ball nobody touches the slot after buying, so it ends up chosen. For Bomb the player
    // chooses and drops it again before the moment has passed.
    for (auto [button, otherwise] : {std::pair("Ball", false), {"Bomb", true}}) {
        auto slot =
            targets->node()->at("Panel/Boosts/" + std::string(button))->get<PreingameBoostController>();
        press(targets, "Panel/Boosts/" + std::string(button));
        game.seconds(1);
        ASSERT_NE(popups->activePopup(), targets) << "the offer";
        press(popups->activePopup(), "Panel/Buy");
        game.seconds(1);
        ASSERT_EQ(popups->activePopup(), targets);
        EXPECT_EQ(slot->countLabel->text, "3");
        // The three bought pieces are counted at once, but the choice comes later. This is the gap
        // in which the player's own presses can fall.
        EXPECT_FALSE(slot->boostUsage());
        if (otherwise) // chosen, and not after all
            for (int i = 0; i < 2; ++i) press(targets, "Panel/Boosts/" + std::string(button));
        game.seconds(2);
        // The delayed choice must not overrule the player: Ball is chosen by now, Bomb stays as
        // the second press left it.
        EXPECT_EQ(slot->boostUsage(), !otherwise) << button;
    }
    EXPECT_EQ(amount("gold"), 0);
}

TEST_F(LevelPopupsTest, whatChangesLaterIsNoConcernOfAClosedPopup) {
    openTargets()->onCloseButton();
    game.seconds(1);
    // There is nothing to compare here. The test passes if the change of the wallet doesn't reach
    // into the popup that has gone.
    PlayerWallet::add("horn", 1);
    game.seconds(0.1);
}

// With its level, or the next one for who is past it. The server may have moved that level meanwhile.
TEST_F(LevelPopupsTest, aBoostThatIsOpenIsGivenOnce) {
    // "amuletMoves" keeps its mark from the constructor, which is why its amount is still 0 at the
    // end.
    for (auto& boost : {"horn", "amuletBomb"}) markAsGiven(boost, 0);
    level = D::i<AbstractGEManager>()->getModelManager()->getModel<LvlModel>("18");
    for (int time = 0; time < 2; ++time) {
        auto targets = openTargets();
        game.seconds(0.5);
        // Three horns after the first opening and still three after the second, so the gift came
        // once. It is also chosen for the player just that one time.
        EXPECT_EQ(amount("horn"), 3);
        auto chosen = targets->startBoostUsage();
        EXPECT_EQ(chosen, time ? std::vector<std::string>() : std::vector<std::string>{"horn"});
        press(targets, "Panel/Boosts/Bomb"); // locked
        EXPECT_EQ(targets->startBoostUsage(), chosen);
        targets->onCloseButton();
        game.seconds(0.5);
    }
    EXPECT_EQ(amount("amuletMoves"), 0) << "given when it opened with another level";
}

TEST_F(LevelPopupsTest, theCountersCatchUpWithWhatAWinPaid) {
    PlayerWallet::add("gold", 5);
    auto win = openWin();
    EXPECT_EQ(amount("gold"), 45);
    // Taken while the popup is open, as the label of the first tracking counter in it. The wallet
    // already holds 5 + 40 = 45, but the label must keep to 5 until the coins have flown.
    auto shown = win->counters->inChildren<TrackingResourceView>()->resourceValueLabel->textCounter;
    game.seconds(2);
    EXPECT_EQ(win->goldImages->textCounter->text, "+40");
    EXPECT_EQ(shown->text, "5");
    // Doubling 40 takes another 40, so the wallet comes to 85. The popup changes just the shown
    // reward to +80; paying is up to the caller, here the test.
    PlayerWallet::add("gold", win->moreGoldFor(2));
    win->multiplyReward(2);
    game.seconds(2);
    EXPECT_EQ(win->goldImages->textCounter->text, "+80");
    EXPECT_EQ(amount("gold"), 85);
    ASSERT_TRUE(win->tapToContinueButton->isActive()) << "a new player's way leads back to the island";
    press(win, "Panel/Buttons/Continue");
    game.seconds(0.5);
    EXPECT_EQ(shown->text, "5") << "the coins are on their way";
    // Together with the half second before, 1.8 seconds after the press. The counter goes straight
    // from the old 5 to 85, with both payments in it.
    game.seconds(1.3);
    EXPECT_EQ(shown->text, "85");
    game.seconds(0.5);
    EXPECT_EQ(answers, std::vector<bool>{false});
}

TEST_F(LevelPopupsTest, theRaysOfAWinStayHiddenUntilItsStarLands) {
    // Opened without the helper, because that would let 0.6 seconds pass and miss the early
    // frames. The scale has to be 0 already when the popup is set up, still 0 after 0.2 seconds
    // and 1 after 1.2.
    popups->openPopup("levelCompleteStarPopup", {.opened = [this](const Ref<Popup>& popup) {
                          auto win = popup.as<WinPopup>();
                          win->setUpWinPopup(level, 40);
                          EXPECT_EQ(win->rays->localScale().x, 0)
                              << "its first picture comes before its start";
                      }});
    game.seconds(0.2);
    EXPECT_EQ(popups->activePopup().as<WinPopup>()->rays->localScale().x, 0);
    game.seconds(1);
    EXPECT_EQ(popups->activePopup().as<WinPopup>()->rays->localScale().x, 1);
}

TEST_F(LevelPopupsTest, fromAWinTheNextLevelIsLeftToTheCaller) {
    // Next leads from the win to the goals of a level, and the win gives its answer after those
    // are closed too: false for Island, true for Play. Neither loads a scene, so the lobby stays
    // until the caller acts on the answer.
    for (bool plays : {false, true}) {
        auto win = openWin();
        press(win, "Panel/Buttons/Next");
        game.seconds(2);
        auto targets = popups->activePopup().as<LevelTargetsPopup>();
        ASSERT_TRUE(targets);
        press(targets, plays ? "Panel/Play" : "Panel/Island");
        game.seconds(1);
        EXPECT_EQ(popups->popupCount(), 0);
        EXPECT_EQ(Scenes::activeName(), "Lobby");
    }
    EXPECT_EQ(answers, (std::vector<bool>{false, true}));
}

TEST_F(LevelPopupsTest, whoWantsToGoOnAfterAllWhileTheWinClosesGetsTheNextLevel) {
    auto win = openWin();
    win->onCloseButton();
    // Has to fall within the closing of the win. If that were over by now, the answer would
    // already be in the list and the press would come too late.
    game.seconds(0.5);
    press(win, "Panel/Buttons/Next");
    game.seconds(2);
    EXPECT_TRUE(popups->activePopup().as<LevelTargetsPopup>());
    EXPECT_TRUE(answers.empty()) << "the win is still there below";
}

TEST_F(LevelPopupsTest, onATabletTheSignsComeBackToTheirPlaceHoweverSoonAPopupCloses) {
    // Before the level is loaded, so that it is laid out for this screen from the start.
    Screen::resize({1024, 768}, {{}, {1024, 768}}, 96);
    enterLevel();
    auto hud = Scenes::find<LevelHud>()->node();
    float place = hud->localPosition().y;
    // After 0.1 seconds the signs may still be on their way, after 1 second they have arrived. The
    // place was measured once before the loop, so an offset left by the first round would show in
    // the second as well.
    for (double stay : {0.1, 1.}) {
        popups->openPopup("BuyTool/boostHammer");
        while (!popups->activePopup()) game.frames(1);
        // Counted from the moment the popup is active, since the loop above first waits for it to
        // open.
        game.seconds(stay);
        popups->activePopup()->onCloseButton();
        game.seconds(1);
        EXPECT_NEAR(hud->localPosition().y, place, 0.01) << "after " << stay << " seconds";
    }
}

TEST_F(LevelPopupsTest, moreMovesArePaidForAndTheNextOfferIsLarger) {
    // Exactly enough for both offers: the first costs 120, as the next test shows, which leaves
    // 200 for the second.
    PlayerWallet::add("gold", 320);
    auto session = enterLevel();
    auto& moves = *session->currentInGameResources()[0];
    // The counter tells which offer in this attempt it is. The first brings 5 moves and no bomb,
    // the second 8 moves and one bomb on the board.
    for (auto [counter, given] : {std::pair(1, 5), {2, 8}}) {
        press(openPreLose(session, counter), "Panel/Far/Buttons/Buy");
        game.seconds(0.5);
        EXPECT_EQ(moves.amount(), given);
        game.seconds(1.5);
        auto bombs = std::ranges::count_if(session->grid()->globalCellPositionList(), [](auto& position) {
            return position->containsBlock("tntBombBlockView");
        });
        EXPECT_EQ(bombs, counter - 1) << "the second one helps at once";
    }
    EXPECT_EQ(answers, (std::vector<bool>{true, true}));
    EXPECT_EQ(amount("gold"), 0);
    // What was bought stays in the wallet until a move is made, so that it isn't lost if the level
    // breaks off. This swap uses it up.
    auto swap = session->availableShuffles().at(0);
    session->swap(swap.sourceCellPosition, swap.targetCellPosition);
    game.seconds(1);
    EXPECT_EQ(amount("additionalMoves"), 0);
    EXPECT_EQ(amount("amuletBomb"), 0);
}

TEST_F(LevelPopupsTest, movesThatWereBoughtAndNotPlayedComeBeforeTheNextOffer) {
    PlayerWallet::add("gold", 120);
    press(openPreLose(enterLevel(), 1), "Panel/Far/Buttons/Buy");
    game.seconds(0.5);
    EXPECT_EQ(amount("gold"), 0);
    EXPECT_EQ(amount("additionalMoves"), 5) << "whatever happens now";
    // The level goes away without a move and without a regular end, as when the game is shut in
    // the middle. The five moves remain in the wallet.
    destroyNow(S::di<FMInGameCycleController>()->node());
    D::i<IGameSceneLoader>()->loadLobby();
    game.seconds(2);

    breakOffTalk();
    // Enough gold for another purchase, so if no popup comes, it is because the bought moves went
    // first and not for want of money.
    PlayerWallet::add("gold", 1000);
    auto session = enterLevel();
    auto& moves = *session->currentInGameResources()[0];
    moves.modifyAmount(-100);
    // No swap is made here, so the result has to be worked out by hand for the session to notice
    // that the moves are gone.
    session->updateGameResult();
    game.seconds(2);
    EXPECT_EQ(popups->popupCount(), 0);
    EXPECT_EQ(moves.amount(), 5);
    // Still undecided: the level goes on with the five moves. When these are gone as well, nothing
    // is left in the wallet and the offer appears.
    EXPECT_EQ(session->currentGameResult(), GameResult::unknown);
    moves.modifyAmount(-100);
    session->updateGameResult();
    game.seconds(2);
    EXPECT_TRUE(popups->isPopupActive("PreLosePopup")) << "they were given once";
}

TEST_F(LevelPopupsTest, boughtSecondsAreUsedOnceTheyRunAlsoWithoutAMove) {
    level = D::i<AbstractGEManager>()->getModelManager()->getModel<LvlModel>("27"); // against the clock
    PlayerWallet::add("gold", 120);
    auto session = enterLevel();
    press(openPreLose(session, 1), "Panel/Far/Buttons/Buy");
    game.seconds(0.2);
    EXPECT_EQ(amount("additionalSeconds"), 15) << "none has run yet";
    // Against the clock no swap is needed to use up the purchase. As soon as time runs and less
    // than 15 seconds are left, the wallet must be empty.
    game.seconds(2.5);
    EXPECT_LT(session->currentInGameResources()[0]->amount(), 15);
    EXPECT_EQ(amount("additionalSeconds"), 0);
}

TEST_F(LevelPopupsTest, inOneAttemptAFilmIsOfferedOnce) {
    Act::of({"films", "on"})->begin();
    Act::of({"win", "20"})->begin();
    auto session = enterLevel();
    auto useMoves = [&] { session->currentInGameResources()[0]->modifyAmount(-100); };
    // The popup comes some time after the result, hence the wait. False can mean no popup or one
    // without a film, so the last line of the test tells the two apart.
    auto hasFilm = [&] {
        game.seconds(3);
        auto popup = popups->activePopup().as<PreLosePopup>();
        return popup && popup->node()->at("Panel/Far/Buttons/Film")->isActiveInTree();
    };
    useMoves();
    session->updateGameResult();
    ASSERT_TRUE(hasFilm());
    // Takes the moves away whenever a popup closes, so the film's reward is gone at once and the
    // level is lost a second time. It refers to locals of this test and has to be removed before
    // they end.
    Action<Ref<Popup>> runOutAgain{[&](const Ref<Popup>&) { useMoves(); }}; // as when time is up, too
    popups->popupClosed.add(runOutAgain);
    press(popups->activePopup(), "Panel/Far/Buttons/Film");
    game.seconds(12);
    popups->popupClosed.remove(runOutAgain);
    EXPECT_FALSE(hasFilm());
    EXPECT_TRUE(popups->isPopupActive("PreLosePopup")) << "more moves can be bought";
}

TEST_F(LevelPopupsTest, moreMovesAreTheMainThingOnlyWhereTheyHelp) {
    auto session = enterLevel();
    auto goals = session->currentWinConditions();
    // On the first pass the goals are as the level sets them and the Far look is expected. Then
    // they are cut down, and the second pass expects Near.
    for (const char* look : {"Panel/Far", "Panel/Near"}) {
        auto popup = openPreLose(session, 1);
        EXPECT_TRUE(popup->node()->at(look)->isActive());
        EXPECT_NE(popup->near->node()->isActive(), popup->far->node()->isActive());
        popups->closeActivePopup();
        game.seconds(1);
        // With 12 still required, the first goal changes by 1 - 12 = -11 and keeps one to go;
        // another with 12 changes by -12 and is done.
        for (auto& goal : goals) // one thing is missing
            goal->increaseTargetAmount((goal == goals[0] ? 1 : 0) - goal->requiredValue());
    }
}

// The warning that an event brings along, once in a level.
TEST_F(LevelPopupsTest, whoGivesUpHearsOnceWhatElseIsLost) {
    const std::string warning = "Events/KitesAtStake";
    auto session = enterLevel();
    Tournament::popup = warning;
    auto popup = openPreLose(session, 1);
    // Closing doesn't end the offer yet: the warning opens above it, and KeepTrying leads back to
    // the very same popup, with nothing answered so far.
    popup->onCloseButton();
    game.seconds(1);
    ASSERT_TRUE(popups->isPopupActive(warning));
    press(popups->activePopup(), "Panel/Stake/KeepTrying");
    game.seconds(1);
    ASSERT_EQ(popups->activePopup(), popup) << "there is another chance";

    // The provider would warn again, so it is the offer itself that has to remember that the
    // player has heard it.
    Tournament::popup = warning;
    popup->onCloseButton();
    game.seconds(1);
    EXPECT_EQ(popups->popupCount(), 0) << "once is enough";
    EXPECT_EQ(answers.size(), 1u);
    // The reference may be empty after closing, so it is tested before use.
    EXPECT_FALSE(popup && popup->isReplayRequest());
}

TEST_F(LevelPopupsTest, givingUpEndsBothWindowsWithWhatWasWanted) {
    for (bool isReplay : {true, false}) {
        auto session = enterLevel();
        Tournament::popup = "Events/KitesAtStake";
        // Starts as the opposite of what is expected, so the check also fails if the handler is
        // never called.
        bool wasReplay = !isReplay;
        auto popup = openPreLose(session, 1);
        // Reads the wish while the popup is being hidden, because afterwards it may no longer
        // exist.
        popup->hidePopupEventHandler.add([&](const Ref<Popup>&) { wasReplay = popup->isReplayRequest(); });
        isReplay ? popup->onReplayButton() : popup->onCloseButton();
        game.seconds(1);
        press(popups->activePopup(), "Panel/Stake/GiveUp");
        game.seconds(1);
        EXPECT_EQ(popups->popupCount(), 0);
        EXPECT_EQ(wasReplay, isReplay);
    }
}

TEST_F(LevelPopupsTest, whoHasBoughtMovesIsNotAskedWhetherToGiveUp) {
    PlayerWallet::add("gold", 120);
    auto popup = openPreLose(enterLevel(), 1);
    // Set so that a warning would come if the late press on the close button were still taken for
    // giving up.
    Tournament::popup = "Events/KitesAtStake";
    press(popup, "Panel/Far/Buttons/Buy");
    while (popup->currentPopupState() != PopupState::Closed) game.frames(1);
    popup->onCloseButton(); // a finger that was too quick
    game.seconds(1);
    EXPECT_EQ(popups->popupCount(), 0);
    // The name may not have been taken, and being static it would turn up in the next test.
    Tournament::popup.clear();
}

TEST_F(LevelPopupsTest, whoLeavesReadsWhatItCosts) {
    // Without a move there is nothing to lose. After one, the text depends on whether a life is
    // taken or the lives are endless at the moment.
    struct {
        bool isBegun, costsLife;
        const char* text;
    } cases[] = {
        {false, false, "You haven't made a move yet: leaving costs nothing."},
        {true, true, "You will lose a life."},
        {true, false, "Your lives are endless just now, but this try is lost."},
    };
    for (auto [isBegun, costsLife, text] : cases) {
        auto popup = open<PreExitPopup>("ExitPopup", [=, this](const Ref<Popup>& popup) {
            popup.as<PreExitPopup>()->setup(level, isBegun, costsLife);
        });
        EXPECT_EQ(popup->message->text, text);
        popup->onCloseButton();
        game.seconds(0.5);
    }
}

TEST_F(LevelPopupsTest, theEndOfALevelAgainstTheClockCountsTime) {
    level = D::i<AbstractGEManager>()->getModelManager()->getModel<LvlModel>("27");
    enterLevel();
    auto win = open<WinPopup>("levelCompleteStarPopup", [this](const Ref<Popup>& popup) {
        // The third number is the time left, 31 here, and it appears in the label where a level
        // with moves would have its own text.
        popup.as<WinPopup>()->setUpWinPopup(level, 55, 31);
    });
    game.seconds(2);
    EXPECT_EQ(win->showGold->node()->get<Label>()->text, "Time left +31");
}

TEST_F(LevelPopupsTest, whoLeavesHearsWhatElseIsLost) {
    enterLevel();
    // A level that has begun also costs a life here, so one flag serves for both. With a move
    // made, the warning is on top when this returns; without one, the popup has closed and
    // answered.
    auto leave = [this](bool isBegun) {
        Tournament::popup = "Events/KitesAtStake";
        auto setUp = [=, this](const Ref<Popup>& popup) {
            popup.as<PreExitPopup>()->setup(level, isBegun, isBegun);
        };
        auto popup = open<PreExitPopup>("ExitPopup", setUp,
                                        [](const PreExitPopup& popup) { return popup.isContinueRequest(); });
        press(popup, "Panel/Leave");
        game.seconds(1);
    };
    leave(false);
    EXPECT_EQ(answers, std::vector<bool>{false}) << "nothing is lost without a move";
    // The answer is whether the player goes on: KeepTrying gives true, GiveUp false. After either,
    // both windows are gone, and the level is entered anew for the next round.
    for (const char* button : {"KeepTrying", "GiveUp"}) {
        leave(true);
        press(popups->activePopup(), "Panel/Stake/" + std::string(button));
        game.seconds(1);
        EXPECT_EQ(popups->popupCount(), 0);
        enterLevel();
    }
    EXPECT_EQ(answers, (std::vector<bool>{false, true, false}));
}

TEST_F(LevelPopupsTest, aLostLevelOffersTheStrongestBoostOnce) {
    level = D::i<AbstractGEManager>()->getModelManager()->getModel<LvlModel>("19");
    auto session = enterLevel();
    PlayerWallet::add("amuletMoves", 1);
    PlayerWallet::add("horn", 1);
    // Both boosts are owned, and the horn is preferred to the moves. The second loss in the same
    // session chooses nothing, although the horn is still there.
    for (bool isOffered : {true, false}) {
        auto setUp = [=](const Ref<Popup>& popup) { popup.as<LosePopup>()->setup(*session); };
        auto popup = open<LosePopup>("LosePopup", setUp);
        EXPECT_EQ(popup->preingameBoosts->chosen(),
                  isOffered ? std::vector<std::string>{"horn"} : std::vector<std::string>());
        popup->onCloseButton();
        game.seconds(0.5);
    }
}

TEST_F(LevelPopupsTest, anotherTryNeedsALife) {
    auto session = enterLevel();
    // With no life left, the first press on replay opens the offer of lives and the popup stays
    // without a request. One life later the same button closes it with true.
    PlayerWallet::add("life", -5);
    auto setUp = [=](const Ref<Popup>& popup) { popup.as<LosePopup>()->setup(*session); };
    auto popup =
        open<LosePopup>("LosePopup", setUp, [](const LosePopup& popup) { return popup.isReplayRequest(); });
    popup->onReplayButton();
    game.seconds(1);
    ASSERT_TRUE(popups->isPopupActive("GetLifes/fm_GetLifesPopup"));
    EXPECT_FALSE(popup->isReplayRequest());
    PlayerWallet::add("life", 1);
    popups->closeActivePopup();
    game.seconds(1);
    popup->onReplayButton();
    game.seconds(1);
    EXPECT_EQ(answers, std::vector<bool>{true});
}

TEST_F(LevelPopupsTest, aLevelThatWasLostOftenCanBeLeftBehindForGold) {
    struct Loser : ILevelsProfile {
        int levelsFocusGroup() const override { return 0; }
        int levelsAvailable() const override { return 100; }
        int lostAttempts(const std::string&, const std::string&) const override { return losses; }
        int recentLosses(int) const override { return 0; }
        std::optional<DateTime> lastPurchase() const override { return {}; }
        int losses = 0;
    };
    auto profile = std::make_shared<Loser>();
    // Registered before the level is entered, so that whatever looks for the profile from then on
    // finds this one. The test keeps the pointer to change the losses between popups.
    ComponentProvider::registerComponent<ILevelsProfile>(profile);
    auto product = D::i<AbstractGEManager>()->getModelManager()->getModel<ProductModel>("skip_level");
    auto ownGoods = product->modifications();
    auto session = enterLevel();
    auto setUp = [=](const Ref<Popup>& popup) { popup.as<LosePopup>()->setup(*session); };
    // Gold adds up over the rounds to 0, 401 and 401. So the first lacks gold, the second has gold
    // but one loss too few, and just the third meets both conditions.
    for (auto [gold, losses] : {std::pair{0, 5}, {401, 4}, {0, 5}}) {
        PlayerWallet::add("gold", gold);
        profile->losses = losses;
        bool canPay = amount("gold") > 400 && losses == 5;
        auto popup =
            open<LosePopup>("LosePopup", setUp, [](const LosePopup& popup) { return popup.isSkipLvl(); });
        auto skip = popup->node()->at("Panel/Ways/Skip");
        EXPECT_EQ(skip->isActive(), canPay);
        canPay ? press(popup, "Panel/Ways/Skip") : popup->onCloseButton();
        game.seconds(0.5);
        EXPECT_EQ(level->lvlUD()->isComplete(), canPay);
    }
    EXPECT_EQ(answers, (std::vector<bool>{false, false, true}));
    // Skipping cost 400 of the 401.
    EXPECT_EQ(amount("gold"), 1);
    EXPECT_EQ(amount("rum"), 1) << "the story needs the star of each level";
    EXPECT_EQ(product->modifications(), ownGoods) << "what is sold elsewhere must not complete this level";
    EXPECT_FALSE(open<LosePopup>("LosePopup", setUp)->node()->at("Panel/Ways/Skip")->isActive())
        << "nothing is left to be skipped";
    PlayerWallet::add("gold", 1000);
    auto next = D::i<AbstractGEManager>()->getModelManager()->getModel<LvlModel>("24");
    EXPECT_TRUE(LosePopup::canSkip(*next));
    // The same level with the same gold and losses can't be skipped any more once its season isn't
    // a main one.
    next->episode()->season()->setIsMain(false);
    EXPECT_FALSE(LosePopup::canSkip(*next)) << "a live event doesn't count it";
}

TEST_F(LevelPopupsTest, aFriendHasNewAdviceAfterEachLossFromTheThirdInARowOn) {
    struct Loser : ILevelsProfile {
        int levelsFocusGroup() const override { return 0; }
        int levelsAvailable() const override { return 100; }
        int lostAttempts(const std::string&, const std::string&) const override { return 9; }
        // Losses in a row among the last attempts asked about, so never more than that number:
        // with 5 losses, a question about 3 attempts gets 3.
        int recentLosses(int attempts) const override { return std::min(attempts, losses); }
        std::optional<DateTime> lastPurchase() const override { return {}; }
        int losses = 0;
    };
    auto profile = std::make_shared<Loser>();
    ComponentProvider::registerComponent<ILevelsProfile>(profile);
    level = D::i<AbstractGEManager>()->getModelManager()->getModel<LvlModel>("13"); // of ice
    auto session = enterLevel();
    auto setUp = [=](const Ref<Popup>& popup) { popup.as<LosePopup>()->setup(*session); };
    std::vector<std::string> heard;
    // Two losses bring no advice. From the third on the number goes up by two: 3 losses give the
    // first, 4 the third, 5 the fifth.
    for (profile->losses = 2; profile->losses < 6; ++profile->losses) {
        auto popup = open<LosePopup>("LosePopup", setUp);
        auto bubble = popup->node()->at("Panel/Consoling/Advice/Bubble");
        // A hidden bubble is noted as an empty text, so that silence has its place in the
        // comparison.
        heard.push_back(bubble->isActive() ? bubble->child("Text")->get<Label>()->text : "");
        popup->onCloseButton();
        game.seconds(0.5);
    }
    EXPECT_EQ(heard, (std::vector<std::string>{"", Localization::get("advice_1"),
                                               Localization::get("advice_3"), Localization::get("advice_5")}))
        << "the window before said those between";
}

TEST_F(LevelPopupsTest, theStarOfALevelIsCountedWhenItLandsAndOneOfChestsAtOnce) {
    PlayerWallet::add("rum", 5);
    // The pointer carries nothing but the type, which is why null is enough for the calls below.
    // The result is the text of the first "rum" counter, or empty if there is none.
    auto starsShown = [&]<class Form>(Form*) {
        auto window = instantiate(Assets::load<SceneNode>("Popups/levelCompleteStarPopup"));
        window->setActive(true);
        auto usual = window->get<WinPopup>();
        // The other forms of the win have no window of their own here, so they borrow the parts of
        // the usual one. These must be in place before setUpWinPopup is called.
        auto form = SceneNode::create("Form", window)->add<Form>();
        for (auto part : {&WinPopup::counters, &WinPopup::starMain, &WinPopup::rewardTag,
                          &WinPopup::nextLevelButton, &WinPopup::tapToContinueButton})
            *form.*part = *usual.*part;
        form->title = usual->title;
        form->setUpWinPopup(level, 40);
        for (auto& counter : form->counters->template allInChildren<TrackingResourceView>(Inactive::Include))
            if (counter->resourceName == "rum")
                return counter->resourceValueLabel->node()->template get<Label>()->text;
        return std::string();
    };
    // The wallet holds 5 with the new star. This form still shows 4 because its star has yet to
    // land, while the one with chests shows 5 straight away.
    EXPECT_EQ(starsShown((CocktailWinPopup*)nullptr), "4");
    EXPECT_EQ(starsShown((ChestWinPopup*)nullptr), "5");
}

}
