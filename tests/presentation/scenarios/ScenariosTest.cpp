/*
 * Runs whole levels of the game and checks what starting, winning, losing and leaving do to lives,
 * gold, popups, events and the active scene. The fixture subscribes to the event manager and keeps
 * what it hears, so a test enters a level, changes the session directly, lets game time pass and
 * then compares wallet, popups and events. Nothing moves on without game.seconds, and isOpen
 * spends time too, so waits are part of each scenario. Static switches and registered components
 * stand in for tournaments, player statistics and event clocks.
 */
#include "core/eventbus/GameEventManager.h"
#include "core/log/DebugModel.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/resources/BaseResourcesController.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Button.h"
#include "goods/claims/PlayerWallet.h"
#include "level/boosts/BoostSwitcher.h"
#include "level/session/FMInGameCycleController.h"
#include "level/session/IGameSceneLoader.h"
#include "level/session/ILevelTime.h"
#include "level/session/LobbyToInGamePasser.h"
#include "models/catalogue/EpisodeUserData.h"
#include "models/catalogue/ILevelsProfile.h"
#include "models/catalogue/LvlUserData.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "models/catalogue/SeasonModel.h"
#include "models/config/HardLvlController.h"
#include "presentation/popups/LosePopup.h"
#include "presentation/popups/MechanicPopupsProvidersContainer.h"
#include "presentation/popups/PreExitPopup.h"
#include "presentation/popups/WinPopup.h"
#include "presentation/scenarios/AmuletOffer.h"
#include "presentation/scenarios/LoseScenario.h"
#include "presentation/scenarios/StartScenario.h"
#include "tests/support/QuietStory.h"
#include "tests/support/TestGame.h"
#include "ui/popups/PopupManager.h"

#include <gtest/gtest.h>

namespace game {

namespace {

// Offers one extra popup at a chosen moment of the game. The fields are static, so a test can set
// them without holding the instance that the container creates.
class Tournament : public IMechanicPopupProvider {
public:
    static inline std::string popup; // shown once
    // Outlives a test, so a test that awaits another state has to put Win back at its end.
    static inline GameState awaited = GameState::Win;
    std::string getPopupName(GameState state, const LvlModel&) override {
        // The exchange hands the name out and empties it in one step, so a second question in the
        // same state gets an empty name.
        return state == awaited ? std::exchange(popup, "") : "";
    }
    static void describe(Describe<Tournament>&);
};
DESCRIBE(Tournament) { d.base<IMechanicPopupProvider>().creates<IMechanicPopupProvider>(); }

// A level of the game as it ships, after the player has pressed play.
class ScenariosTest : public testing::Test, public IGameEventObserver {
protected:
    ScenariosTest() : game(TestGame::withContent()) {
        Scenes::load("Preloader");
        game.seconds(1.5);
        breakOffTalk();
        // Starts the gold from zero, so that sums such as the pay for a win can be compared
        // exactly, and so that a test which needs a paying player has to add gold itself.
        D::i<BaseResourcesController>()->setResourceValue("gold", 0);
        levels = RuxaLevelManager::instance();
        D::i<GameEventManager>()->subscribe(this, "*");
    }
    // The manager was given a bare pointer to the fixture, which must not be called once the
    // fixture is gone.
    ~ScenariosTest() override { D::i<GameEventManager>()->unsubscribe(this, "*"); }

    // Keeps two records: events grows with each call, so count can tell how often something was
    // raised, while told is overwritten and holds just the latest arguments of a name. A level
    // pointer has no text to compare, so the word "level" stands for it.
    void onNext(const std::string& eventId, const std::shared_ptr<GameEventsArgs>& args) override {
        events.push_back(eventId);
        std::set<std::string> texts; // what data can compare
        for (auto& [name, value] : args->args())
            texts.insert(name + "=" +
                         (value.peek<std::shared_ptr<LvlModel>>() ? "level" : value.to<std::string>()));
        told[eventId] = texts;
    }
    int count(const char* event) { return int(std::ranges::count(events, event)); }
    int lives() { return PlayerWallet::of("life")->value(); }

    // Loads the level by its number as text and takes the session only after the wait, because the
    // controller belongs to the newly loaded scene. A session from an earlier call is replaced.
    void enter(int number) { // from 1
        level = D::i<AbstractGEManager>()->getModelManager()->getModel<LvlModel>(std::to_string(number));
        D::i<IGameSceneLoader>()->loadLevel(level);
        game.seconds(5.5); // a new place was shown, the first lesson is there
        session = S::di<FMInGameCycleController>();
    }
    void move() {
        // at(0) throws if the board offers no swap, so a test without a possible move stops here.
        auto swap = session->availableShuffles().at(0);
        session->swap(swap.sourceCellPosition, swap.targetCellPosition);
        game.seconds(1);
    }
    bool isOpen(const char* popup) {
        // Waits before it looks, so that a popup has time to appear. Each call therefore moves the
        // game on by two seconds.
        game.seconds(2);
        return PopupManager::instance()->isPopupActive(popup);
    }

    TestGame game;
    std::shared_ptr<RuxaLevelManager> levels;
    std::shared_ptr<LvlModel> level;
    Ref<FMInGameCycleController> session;
    std::vector<std::string> events;
    std::map<std::string, std::set<std::string>> told; // the arguments of the latest event of each name
};

}

TEST_F(ScenariosTest, aLookAtALevelCostsNothing) {
    int before = lives();
    enter(1);
    // No move was made, so the level never counted as started: no life is taken and no startLvl is
    // raised, though the early exit itself is still told.
    session->node()->get<LoseScenario>()->breakInGame();
    game.seconds(1);
    EXPECT_EQ(Scenes::activeName(), "Lobby") << "without a popup of the loss";
    EXPECT_EQ(lives(), before);
    EXPECT_EQ(count("StartScenario.startLvl"), 0);
    EXPECT_EQ(count("LoseScenario.prematureExit"), 1);
    EXPECT_FALSE(level->lvlUD()->isComplete());
}

TEST_F(ScenariosTest, theFirstMoveTakesALifeAndAWinGivesItBack) {
    int before = lives();
    enter(1);
    move();
    EXPECT_EQ(lives(), before - 1);
    EXPECT_EQ(count("StartScenario.startLvl"), 1);
    EXPECT_EQ(count("StartScenario.startMods"), 1);
    // Read before the win, because each move left is paid with gold.
    int movesLeft = session->currentInGameResources()[0]->amount();
    session->winToWin();
    EXPECT_EQ(lives(), before);
    EXPECT_EQ(count("WinScenario.WinRewards"), 3);
    EXPECT_TRUE(level->lvlUD()->isComplete());
    // A win here pays 55 and 3 for each move left. With 10 moves left, 55 + 30 = 85 is taken off,
    // and the 0 to 3 that may remain come from bonuses.
    int forBonuses = PlayerWallet::of("gold")->value() - 55 - 3 * movesLeft; // that the move may have made
    EXPECT_TRUE(forBonuses >= 0 && forBonuses <= 3)
        << forBonuses << ", at once, whatever happens to the popup";
    EXPECT_EQ(PlayerWallet::of(PlayerWallet::starResource)->value(), 1);
    EXPECT_TRUE(isOpen("levelCompleteStarPopup"));
}

TEST_F(ScenariosTest, whatAWonLevelPaysIsDueOnce) {
    for (int number : {1, 15}) { // the second one is hard
        enter(number);
        int before = PlayerWallet::of("gold")->value();
        session->winToWin();
        int paid = PlayerWallet::of("gold")->value() - before;
        UDModifications changes;
        // Asks for the rewards a second time, after winToWin has already applied them. The changes
        // must be empty, or the player would be paid twice, while the views still carry the paid
        // amount for the popup to show.
        auto views = D::i<IRewardProvidersContainer>()->getAndApplyAllRewards(IRewardProvider::GameState::Win,
                                                                              changes);
        EXPECT_TRUE(changes.empty());
        // Stops the test here if the size differs, as the lines below index into the views.
        ASSERT_EQ(views.size(), 2u) << "gold and a star are still told";
        EXPECT_EQ(views[0].count, paid);
        EXPECT_EQ(views[0].multiplier, HardLvlController::getHardLvlMultiplier(*level));
        ASSERT_TRUE(isOpen("levelCompleteStarPopup"));
        auto tag = PopupManager::instance()->activePopup().as<WinPopup>()->rewardTag;
        // The tag with the multiplier appears for the hard level alone.
        EXPECT_EQ(tag->isActive(), number == 15);
        PopupManager::instance()->closeActivePopup();
        game.seconds(2);
    }
}

// There the program may end without another word.
TEST_F(ScenariosTest, aLevelWhoseGoalsAreReachedIsWonBeforeTheGameLiesInTheBackground) {
    // In the first round the goals are reached while the exit question is open and the result
    // stays unknown; in the second updateGameResult has brought it to preWin. Going to the
    // background must complete the level in both.
    for (bool isShown : {false, true}) { // the player is asked whether to leave, or the end show goes on
        enter(isShown ? 20 : 1);
        // A pause with unreached goals comes first, to show that the pause alone doesn't complete
        // a level.
        game.pause();
        game.resume(1);
        EXPECT_FALSE(level->lvlUD()->isComplete());
        // Takes the required value off each target, so the goals count as reached without a block
        // being cleared.
        for (auto& goal : session->currentWinConditions()) goal->increaseTargetAmount(-goal->requiredValue());
        isShown ? session->updateGameResult() : session->node()->get<LoseScenario>()->displayPreExitPopup();
        game.seconds(1);
        EXPECT_EQ(session->currentGameResult(), isShown ? GameResult::preWin : GameResult::unknown);
        game.pause();
        EXPECT_TRUE(level->lvlUD()->isComplete());
        // Stars add up over the rounds: 1 after the first level, 2 after the second.
        EXPECT_EQ(PlayerWallet::of(PlayerWallet::starResource)->value(), isShown ? 2 : 1);
        game.resume(1);
        // The question is still open after the return. Answering it with exit must now lead to the
        // win popup and not count as an early exit.
        if (!isShown) PopupManager::instance()->activePopup().as<PreExitPopup>()->onExitButton();
        ASSERT_TRUE(isOpen("levelCompleteStarPopup"));
        PopupManager::instance()->closeActivePopup();
        game.seconds(2);
    }
    EXPECT_EQ(count("LoseScenario.prematureExit"), 0);
}

TEST_F(ScenariosTest, theWonScreenShowsWhatWasPaidThoughGoldenHoursEndInTheBackground) {
    enter(20);
    // The order matters: the multiplier is there when the pause settles the win and gone when the
    // game resumes. The popup must show the settled pay, 3 * 55 = 165, and not work it out anew.
    session->preWin()->addMultiplier("event", 3);
    for (auto& goal : session->currentWinConditions()) goal->increaseTargetAmount(-goal->requiredValue());
    session->updateGameResult();
    game.seconds(1);
    game.pause();
    session->preWin()->removeMultiplier("event");
    game.resume(1);
    ASSERT_TRUE(isOpen("levelCompleteStarPopup"));
    game.seconds(2);
    auto popup = PopupManager::instance()->activePopup().as<WinPopup>();
    EXPECT_EQ(popup->goldImages->node()->get<Label>()->text, "+165") << "beside the gold of the moves";
    EXPECT_EQ(popup->rewardTag->inChildren<Label>()->text, "x3");
    EXPECT_NE(popup->title->text.find("Golden hours"), std::string::npos);
}

// Blocks may still fall.
TEST_F(ScenariosTest, whoLeavesOnceTheGoalsAreReachedHasWon) {
    enter(1);
    move();
    for (auto& goal : session->currentWinConditions()) goal->increaseTargetAmount(-goal->requiredValue());
    // Nothing here calls updateGameResult, so it is the exit button that has to notice the reached
    // goals.
    session->node()->get<LoseScenario>()->displayPreExitPopup();
    game.seconds(1);
    PopupManager::instance()->activePopup().as<PreExitPopup>()->onExitButton();
    EXPECT_TRUE(isOpen("levelCompleteStarPopup"));
    EXPECT_TRUE(level->lvlUD()->isComplete());
    EXPECT_EQ(count("LoseScenario.prematureExit"), 0);
}

TEST_F(ScenariosTest, dataKnowsTheEventsOfALevelByTheirTexts) {
    using Texts = std::set<std::string>;
    enter(1);
    move();
    // The arguments that the events about the level itself have in common; each expectation adds
    // its own.
    Texts level{"lvlTitle=First Steps", "episodeName=Palm Bay", "currentScore=0",  "difficulty=1",
                "isMainSeason=true",    "questStars=0",         "DoNotTrack=false"};
    // merge moves nodes out of its source, so it gets a copy and the common texts stay whole for
    // the next call. The comma then returns the enlarged set.
    auto with = [&](Texts more) { return more.merge(Texts(level)), more; };
    EXPECT_EQ(told["enterInIngame"], (Texts{"lvlId=1", "lastLvlNumber=0"}));
    EXPECT_EQ(told["firstInGameResume"], (Texts{"lvl=level", "lvlId=1", "lastLvlNumber=0"}));
    EXPECT_EQ(told["nextStep"], (Texts{"lvl=level", "lvlId=1", "lastLvlNumber=0", "count=0"}));
    EXPECT_EQ(told["StartScenario.startLvl"], with({"episodeTitle=Palm Bay"}));
    EXPECT_EQ(told["StartScenario.startMods"],
              (Texts{"Type=ResourceEvent", "flowType=sink", "resourceCurrency=life", "amount=1",
                     "itemId=startedGame"}));
    // Uses up the moves, so that the early exit names them as its reason. Giving one back
    // afterwards raises InGameResourceRestored.
    session->currentInGameResources()[0]->modifyAmount(-100);
    session->node()->get<LoseScenario>()->breakInGame();
    EXPECT_EQ(told["LoseScenario.prematureExit"], with({"progress=0", "reason=inGameResourceStepType"}));
    session->currentInGameResources()[0]->modifyAmount(1);
    EXPECT_EQ(told["InGameResourceRestored"], (Texts{"name=inGameResourceStepType"}));
    game.seconds(2);
    // The level was left above, so it is entered anew to hear the events of a win. told then holds
    // the arguments of this second visit.
    enter(1);
    session->winToWin();
    EXPECT_EQ(told["WinScenario.win"], with({"isFirstLevelComplete=true"}));
    ASSERT_TRUE(isOpen("levelCompleteStarPopup"));
    EXPECT_EQ(told["PopupManager.openPopup"].size(), 3u);
    EXPECT_TRUE(told["PopupManager.openPopup"].contains("popupName=levelCompleteStarPopup"));
}

TEST_F(ScenariosTest, afterAWinOthersMaySaySomethingBeforeTheWayOn) {
    // The provider awaits Win by default, so this name is handed out once the level is won.
    Tournament::popup = "QuestionPopup";
    enter(1);
    session->winToWin();
    ASSERT_TRUE(isOpen("levelCompleteStarPopup"));
    PopupManager::instance()->closeActivePopup();
    EXPECT_TRUE(isOpen("QuestionPopup"));
    // The way to the lobby waits for the second popup as well; only closing that one changes the
    // scene.
    EXPECT_EQ(Scenes::activeName(), "Level");
    PopupManager::instance()->closeActivePopup();
    game.seconds(2);
    EXPECT_EQ(Scenes::activeName(), "Lobby");
}

TEST_F(ScenariosTest, endlessLivesAreNeitherTakenNorGiven) {
    PlayerWallet::apply(PlayerWallet::of("life")->createModificationInfiniteFor(600));
    int before = lives();
    enter(1);
    move();
    session->winToWin();
    EXPECT_EQ(lives(), before);
    // With countable lives the first move raises this event once. Here nothing is taken, so
    // nothing may be told.
    EXPECT_EQ(count("StartScenario.startMods"), 0);
}

TEST_F(ScenariosTest, theLastLevelOfAnEpisodeOpensTheNextOne) {
    auto& episodes = levels->getSeasonEpisodes(levels->mainSeason());
    for (int number : {14, 15}) {
        // Checked before each win, so the round for 15 also proves that winning 14 hasn't opened
        // the next episode.
        EXPECT_FALSE(episodes[1]->episodeUserData()->isOpened());
        enter(number);
        session->winToWin();
        game.seconds(3);
        PopupManager::instance()->closeActivePopup();
        game.seconds(2);
    }
    EXPECT_TRUE(episodes[1]->episodeUserData()->isOpened());
}

TEST_F(ScenariosTest, boostsAreTakenAlongIntoOneLevelOnly) {
    DebugModel::disableHints = true;
    PlayerWallet::add("horn", 3);
    // Only the first of the three levels may use the horn up: 3 - 1 = 2, and it must still be 2 in
    // the levels after it, though nobody clears the list here.
    LobbyToInGamePasser::instance()->startBoostUsage = {"horn"};
    for (int number : {20, 21, 22}) {
        enter(number);
        game.seconds(3);
        move();
        EXPECT_EQ(PlayerWallet::of("horn")->value(), 2) << number;
    }
    DebugModel::disableHints = false;
}

// A player statistic whose losses a test can set. It names no last purchase and starts with three
// losses, enough for a boost to be offered.
struct Loser : ILevelsProfile {
    int levelsFocusGroup() const override { return 0; }
    int levelsAvailable() const override { return 90; }
    int lostAttempts(const std::string&, const std::string&) const override { return losses; }
    int recentLosses(int) const override { return losses; }
    std::optional<DateTime> lastPurchase() const override { return {}; }
    int losses = 3;
};

TEST_F(ScenariosTest, afterTwoWindowsThatHearNoTheWayLeadsHome) {
    // Both rounds close the same two windows; they differ in whether the player owns amuletMoves
    // by the time the second one closes. Each uses a level of its own, because a boost is offered
    // once a level.
    for (bool buys : {false, true}) {
        SCOPED_TRACE(buys);
        breakOffTalk();
        PlayerWallet::add("gold", 1000);
        enter(buys ? 28 : 27);
        ComponentProvider::registerComponent<ILevelsProfile>(std::make_shared<Loser>());
        session->currentInGameResources()[0]->modifyAmount(-100);
        session->updateGameResult();
        ASSERT_TRUE(isOpen("PreLosePopup"));
        PopupManager::instance()->activePopup()->onCloseButton();
        ASSERT_TRUE(isOpen("TakeAlong/takeMovesPopup"));
        // Added while the offer is open, as a purchase would do. The boost can then be taken into
        // a new try, so LosePopup follows and has it chosen already; without it the way goes home.
        if (buys) PlayerWallet::add("amuletMoves", 3);
        PopupManager::instance()->activePopup()->onCloseButton();
        EXPECT_EQ(isOpen("LosePopup"), buys) << "where it can be taken along";
        if (!buys) continue;
        auto lose = PopupManager::instance()->activePopup().as<LosePopup>();
        EXPECT_EQ(lose->preingameBoosts->chosen(), std::vector<std::string>{"amuletMoves"});
    }
}

TEST_F(ScenariosTest, whoGivesUpAThirdTimeIsOfferedABoostOnceALevel) {
    auto profile = std::make_shared<Loser>();
    ComponentProvider::registerComponent<ILevelsProfile>(profile);
    // Asks for the offer directly, without loading the level. A returned name uses up the offer of
    // that level, so the checks depend on their order.
    auto popupFor = [&](int number) {
        return AmuletOffer::takePopupFor(
            *D::i<AbstractGEManager>()->getModelManager()->getModel<LvlModel>(std::to_string(number)));
    };
    // The fixture has set the gold to zero, which is enough to hold the offer back.
    EXPECT_EQ(popupFor(27), "") << "the player couldn't pay for it";
    PlayerWallet::add("gold", 1000);
    EXPECT_EQ(popupFor(25), "");
    profile->losses = 2;
    EXPECT_EQ(popupFor(27), "");
    profile->losses = 3;
    EXPECT_EQ(popupFor(27), "TakeAlong/takeMovesPopup");
    // The same question as before, now empty because level 27 has had its offer.
    EXPECT_EQ(popupFor(27), "");
    // Tells that the last try was begun with this boost. Level 28 is asked because 27 would be
    // empty anyway.
    LobbyToInGamePasser::instance()->lastStartBoostUsage = {"amuletMoves"};
    EXPECT_EQ(popupFor(28), "") << "the player had one";
    PlayerWallet::add("horn", 1);
    EXPECT_EQ(popupFor(29), "") << "the player has others";
}

TEST_F(ScenariosTest, laterLevelsOfferMore) {
    struct Loss {
        int number, gold;
        const char* popup;
    };
    // Level 6 goes straight to LosePopup and level 7 has PreLosePopup before it, even when the
    // player has just 49 gold.
    for (auto& [number, gold, popup] :
         {Loss{6, 1000, "LosePopup"}, Loss{7, 1000, "PreLosePopup"}, Loss{7, 49, "PreLosePopup"}}) {
        breakOffTalk();
        // Adds the difference to reach the wanted amount: from 1000 down to 49 that is -951.
        PlayerWallet::add("gold", gold - PlayerWallet::of("gold")->value());
        enter(number);
        session->currentInGameResources()[0]->modifyAmount(-100);
        session->updateGameResult();
        EXPECT_TRUE(isOpen(popup)) << number;
        PopupManager::instance()->closeActivePopup();
        game.seconds(1);
        PopupManager::instance()->closeActivePopup();
        game.seconds(1);
    }
}

TEST_F(ScenariosTest, whoTriesAgainBeginsTheLevelAnewAtOnce) {
    enter(9);
    int before = lives();
    session->finishStepEvent.raise({}); // the first move is over
    ASSERT_EQ(lives(), before - 1);
    session->currentInGameResources()[0]->modifyAmount(-100);
    session->updateGameResult();
    ASSERT_TRUE(isOpen("PreLosePopup"));
    PopupManager::instance()->activePopup()->node()->at("Panel/Far/Retry")->get<Button>()->onClick.raise();
    game.seconds(5.5);
    // The reference turns empty once the old controller is gone with its scene, so the new one has
    // to be fetched from the scene again.
    EXPECT_FALSE(session);
    ASSERT_TRUE(S::di<FMInGameCycleController>());
    EXPECT_EQ(S::di<FMInGameCycleController>()->currentLvl(), level);
    EXPECT_EQ(PopupManager::instance()->popupCount(), 0);
    // The lost try has cost one life. The new one costs nothing until its first move is over.
    EXPECT_EQ(lives(), before - 1);
    EXPECT_EQ(count("LoseScenario.lose"), 1);
    EXPECT_EQ(count("LoseScenario.clickOnCloseBtnOnPreLosePopup"), 0);
}

// Whatever window is open as the time of an event runs out.
TEST_F(ScenariosTest, aLevelThatDoesntCountAnyMoreSellsNothingAndSaysSo) {
    // A clock whose end the test sets by hand, even while a window is open.
    struct Event : ILevelTime {
        bool isOver = false;
        bool hasRunOut(const LvlModel&) const override { return isOver; }
    };
    auto popups = PopupManager::instance();
    for (std::string window : {"", "PreLosePopup", "TakeAlong/takeMovesPopup", "LosePopup"}) {
        SCOPED_TRACE(window);
        breakOffTalk();
        PlayerWallet::add("gold", 1000);
        enter(28);
        ComponentProvider::registerComponent<ILevelsProfile>(std::make_shared<Loser>());
        auto event = std::make_shared<Event>();
        ComponentProvider::registerComponent<ILevelTime>(event);
        // Where no window is named, the time is over before the moves run out; otherwise it ends
        // later, with the named window open.
        event->isOver = window.empty();
        if (window.empty()) { // a tool of which there is none
            auto boosts = S::di<BoostSwitcher>();
            // Adding the negative of what is owned brings the tool to zero. Using it would then
            // lead to an offer, which must not open once the level no longer counts.
            PlayerWallet::add("boostHammer", -PlayerWallet::of("boostHammer")->value());
            boosts->activateBoost(boosts->boostFor("boostHammer"));
            game.seconds(1);
            EXPECT_FALSE(popups->isPopupOpenedOrOpening());
        }
        session->currentInGameResources()[0]->modifyAmount(-100);
        session->updateGameResult();
        game.seconds(2);
        // The windows of a loss follow each other, so closing the active one leads on to the
        // wanted one. The bound keeps the loop finite, and the assertion below stops the test if
        // the window never came.
        for (int i = 0; i < 3 && !window.empty() && !popups->isPopupActive(window); ++i) {
            popups->closeActivePopup();
            game.seconds(2);
        }
        ASSERT_TRUE(window.empty() || popups->isPopupActive(window));
        event->isOver = true;
        game.seconds(2);
        EXPECT_TRUE(popups->isPopupActive("MessagePopup/MessagePopup"));
        popups->closeActivePopup();
        game.seconds(4);
        // The controller lives in the level scene, so its absence shows that the scene was left.
        EXPECT_FALSE(S::di<FMInGameCycleController>()) << "the way leads home";
    }
}

TEST_F(ScenariosTest, whoHasSaidThatItIsOverIsAskedNoMore) {
    enter(9);
    move();
    // Makes the provider speak up after PreLosePopup is closed, and not after a win.
    Tournament::awaited = IMechanicPopupProvider::GameState::Prelose;
    Tournament::popup = "Events/KitesAtStake";
    session->currentInGameResources()[0]->modifyAmount(-100);
    session->updateGameResult();
    ASSERT_TRUE(isOpen("PreLosePopup"));
    PopupManager::instance()->activePopup()->onCloseButton();
    ASSERT_TRUE(isOpen("Events/KitesAtStake"));
    PopupManager::instance()->activePopup()->node()->at("Panel/Stake/GiveUp")->get<Button>()->onClick.raise();
    game.seconds(2);
    // Giving up there ends the questions: no LosePopup follows, and the loss and the exit are each
    // told once.
    EXPECT_EQ(PopupManager::instance()->popupCount(), 0);
    EXPECT_FALSE(session) << "the way home";
    EXPECT_EQ(count("LoseScenario.lose"), 1);
    EXPECT_EQ(count("LoseScenario.clickOnExitBtn"), 1);
    Tournament::awaited = IMechanicPopupProvider::GameState::Win;
}

}
