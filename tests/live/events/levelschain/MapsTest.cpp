// The maps of live events: a scene of their own, and a chain in which they follow each other.
#include "app/scenes/SceneLoaderManager.h"
#include "core/log/DebugModel.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "data/parameters/GameParameters.h"
#include "dialogue/database/QuestLog.h"
#include "dialogue/ports/IQuestSceneManager.h"
#include "dialogue/running/DialogueManager.h"
#include "engine/base/Files.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/scene/Time.h"
#include "goods/claims/PlayerWallet.h"
#include "level/session/FMInGameCycleController.h"
#include "level/session/IGameSceneLoader.h"
#include "live/events/framework/SinglePlayerEventManager.h"
#include "live/events/levelschain/SingleEventsLobby.h"
#include "lobby/panels/BigPlayButton.h"
#include "lobby/ports/IEventRewards.h"
#include "lobby/scenarios/LobbyToLobbyPasser.h"
#include "tests/support/QuietStory.h"
#include "tests/support/TestGame.h"
#include "ui/popups/PopupManager.h"

namespace game {

namespace {

// Each test gets a game of its own and the event `buoys`, which begin() starts. After that a test
// goes to the map and calls watch(), which turns what happens there into one string that can be
// compared.
class MapsTest : public testing::Test {
protected:
    // The talks of a new game are ended here, because watch() writes down whatever conversation it
    // finds running and would mix them with those of the map.
    MapsTest() : game(TestGame::withContent()) {
        Scenes::load("Preloader");
        game.seconds(4);
        breakOffTalk();
        hearFirstTalk();
        DebugModel::disableHints = true;
        events = D::i<SinglePlayerEventManager>();
        map = events->getEventByName("buoys").as<LevelsChainSingleEvent>();
    }
    // The event gets five days, far more than a test lets pass unless it sets the clock itself. A
    // failed ASSERT leaves only this method, not the test that called it.
    void begin() {
        events->debugActivateEvent(map, DateTimeProvider::now() + std::chrono::days(5));
        game.seconds(1);
        ASSERT_TRUE(map->isReallyActivated());
    }
    static bool isOnMap() {
        return SceneLoaderManager::instance()->currentSceneName() == "SingleEventsLobby";
    }

    // Until the next level can be played. Talks and gifts are written down.
    std::string watch() {
        // The string holds the name of each talk followed by a space, then the last level whose
        // gift was given, or -1 before the first gift. So "buoys_3 3" means that talk buoys_3 was
        // heard and the gift of level 3 is given.
        std::string seen;
        // At most 200 steps of 0.1 seconds, thus 20 seconds of play. Running out of them is no
        // failure here: the string is returned all the same, and the comparison in the test has to
        // show what is absent.
        for (int i = 0; i < 200; ++i) {
            game.seconds(0.1);
            if (DialogueManager::isConversationActive()) {
                seen += DialogueManager::instance()->lastConversationStarted() + " ";
                // The talk is ended by hand, as nobody taps through it and the map would keep
                // waiting for its end.
                DialogueManager::stopConversation();
            }
            auto scene = Scenes::find<SingleEventsLobby>();
            if (scene && scene->playIcon->node()->isActiveInTree()) break;
        }
        return seen + std::to_string(map->lastRewardedLevel());
    }
    void win() {
        // Plays the level the map stands at, so calling it again wins the next one. It waits for
        // neither talk nor gift; that is left to watch().
        ASSERT_TRUE(D::i<IGameSceneLoader>()->loadLevel(map->currentLevel()));
        game.seconds(6);
        S::di<FMInGameCycleController>()->winToWin();
        game.seconds(0.5);
        D::i<IGameSceneLoader>()->loadLobby();
        game.seconds(1);
        EXPECT_TRUE(isOnMap()) << "the way leads back to the map";
    }

    // The game has to stay the first member: it is built before the constructor asks for the
    // services, and it is destroyed last, after both references are gone.
    TestGame game;
    Ref<SinglePlayerEventManager> events;
    Ref<LevelsChainSingleEvent> map;
};

}

TEST_F(MapsTest, threeWinsBringTalkAndGiftOnceEach) {
    begin();
    map->openEventPopup(map->startEventPopupName);
    game.seconds(1.5);
    Input::simulate().tap(PopupManager::instance()->activePopup()->node()->child("Panel")->child("Play"));
    EXPECT_EQ(watch(), "buoys_0 -1");
    // Counted after the first talk and before any win, so the single horn expected below can only
    // come from the three wins.
    int balls = PlayerWallet::of("horn")->balance();
    win();
    EXPECT_EQ(watch(), "-1");
    win();
    EXPECT_EQ(watch(), "-1");
    win();
    EXPECT_EQ(watch(), "buoys_3 3");
    EXPECT_EQ(PlayerWallet::of("horn")->balance(), balls + 1);

    // Second visit without a new win: watch() must give the bare "3", with no talk before it, and
    // the balance must stay where it was.
    LevelsChainSingleEvent::leaveSingleEventsScene();
    game.seconds(3);
    EXPECT_FALSE(isOnMap());
    breakOffTalk();
    map->goToSingleEventsScene();
    EXPECT_EQ(watch(), "3");
    EXPECT_EQ(PlayerWallet::of("horn")->balance(), balls + 1) << "nothing comes twice";
}

TEST_F(MapsTest, whoComesBackToOneFindsItAsItWas) {
    begin();
    map->goToSingleEventsScene();
    watch();
    game.seconds(1);
    // This reference is kept over the pause and not looked up again. A map that was loaded anew
    // meanwhile would be another object and couldn't stand in for it.
    Ref<SingleEventsLobby> scene = Scenes::find<SingleEventsLobby>();
    ASSERT_TRUE(scene);
    game.pause();
    game.resume(2 * 3600);
    game.seconds(3);
    EXPECT_TRUE(scene);
}

TEST_F(MapsTest, comeNextOnceAllOtherLevelsAreWon) {
    auto button = S::di<BigPlayButton>();
    button->setUp(nullptr, false);
    // Two frames pass before reading, so that the button can take in what has just changed. The
    // label for "no level" wins over the text of the other one.
    auto says = [&] {
        game.frames(2);
        return button->noLevelLabel->node()->isActive() ? "nothing is left" : button->levelLabel->text;
    };
    EXPECT_EQ(says(), "nothing is left");
    begin();
    EXPECT_EQ(says(), "Play");
    // With all levels of the chain won the button has nothing to offer again; with progress set
    // back to 0 it must lead to the map.
    map->setLevelsProgress(map->maxProgress());
    EXPECT_EQ(says(), "nothing is left");
    map->setLevelsProgress(0);
    button->hardClick();
    game.seconds(3);
    EXPECT_TRUE(isOnMap());
}

TEST_F(MapsTest, whoLeavesInTheMiddleFindsTheRestAndNothingTwice) {
    begin();
    map->goToSingleEventsScene();
    watch();
    // Progress is set without playing, so the talk and the gift of level 3 are both due when the
    // scene is loaded again.
    map->setLevelsProgress(3);
    int balls = PlayerWallet::of("horn")->balance();
    SceneLoaderManager::instance()->reloadScene();
    // Stops at the first sign of the talk, after 5 seconds at the latest. Leaving at this moment
    // falls between the talk and the gift, which is the case to be tested.
    for (int i = 0; i < 50 && !DialogueManager::isConversationActive(); ++i) game.seconds(0.1);
    LevelsChainSingleEvent::leaveSingleEventsScene();
    game.seconds(3);
    EXPECT_TRUE(DialogueManager::isConversationActive()) << "it is heard on the island";
    DialogueManager::stopConversation();
    game.seconds(1);
    EXPECT_EQ(map->lastRewardedLevel(), -1) << "the gift waits on the map";
    EXPECT_FALSE(IEventRewards::instance()->isAnyDue()) << "who wins other levels needn't come home for it";
    map->goToSingleEventsScene();
    // The talk was heard on the island, so only the gift is left: "3" and not "buoys_3 3".
    EXPECT_EQ(watch(), "3");
    EXPECT_EQ(PlayerWallet::of("horn")->balance(), balls + 1);
}

TEST_F(MapsTest, whoGoesBackAsItOpensHearsTheTalkAtTheNextVisit) {
    begin();
    map->goToSingleEventsScene();
    while (!isOnMap() || SceneLoaderManager::instance()->isLoading()) game.frames(1);
    // Just a moment after loading, the talk has not begun yet. Waiting longer here would let it
    // start and make this the same case as leaving in the middle.
    game.seconds(0.1);
    Scenes::find<SingleEventsLobby>()->leaveScene();
    game.seconds(3);
    EXPECT_FALSE(isOnMap());
    breakOffTalk();
    map->goToSingleEventsScene();
    // A talk counts as heard only once it has started, so the visit that was cut short must not
    // have used it up.
    EXPECT_EQ(watch(), "buoys_0 -1");
}

TEST_F(MapsTest, whatIsSaidWaitsForWhoeverIsAway) {
    // Every visit loads the scene again, since the progress is set from outside and the map has to
    // notice it on opening.
    auto visit = [this](int won) {
        map->setLevelsProgress(won);
        SceneLoaderManager::instance()->reloadScene();
        game.seconds(1);
        return watch();
    };
    begin();
    for (const char* quest : {"supper", "post"}) // after which the captain hides
        QuestLog::setQuestState(quest, QuestState::ReadyToBeAbandoned);
    map->goToSingleEventsScene();
    // With the captain hidden nobody speaks, so even the opening talk is absent. The gift of level
    // 3 doesn't wait for him and comes on the next visit.
    EXPECT_EQ(watch(), "-1");
    EXPECT_EQ(visit(3), "3");
    EXPECT_EQ(visit(4), "3");
    QuestLog::setQuestState("ladder", QuestState::ReadyToBeAbandoned); // he is found
    // The progress is 4 by now, yet the talk of level 3 is made up for. The gift isn't given
    // again, and the opening talk no longer comes.
    EXPECT_EQ(visit(4), "buoys_3 3");
    EXPECT_EQ(visit(4), "3") << "once";
}

TEST_F(MapsTest, aTapHurriesTheWayToTheButton) {
    begin();
    map->debugSetProgress(3);
    auto waitForButton = [&](bool isTapped) {
        // One more level is won before each visit, so both have a step to show: from 3 to 4 at the
        // usual pace, from 4 to 5 with the tap.
        map->setLevelsProgress(map->levelsProgress() + 1);
        map->goToSingleEventsScene();
        while (!isOnMap() || SceneLoaderManager::instance()->isLoading()) game.frames(1);
        game.seconds(0.2);
        if (isTapped) Input::simulate().tap(Scenes::findByName("Hurry"));
        // The clock starts after the tap, and watch() returns when the play icon shows. The
        // difference is the time to the button, in steps of about 0.1 seconds.
        double arrival = Time::real();
        watch();
        double seconds = Time::real() - arrival;
        LevelsChainSingleEvent::leaveSingleEventsScene();
        game.seconds(3);
        breakOffTalk();
        return seconds;
    };
    double usual = waitForButton(false);
    EXPECT_LT(usual, 5);
    EXPECT_LT(waitForButton(true), usual / 2);
}

TEST_F(MapsTest, whenItsTimeIsOverTheWayLeadsBackAndWhatWasReachedIsGiven) {
    begin();
    map->goToSingleEventsScene();
    watch();
    int balls = PlayerWallet::of("horn")->balance();
    // Level 3 has a gift and 4 is reached without a look at the map, so one horn is still owed
    // when the time ends.
    map->setLevelsProgress(4);
    map->timer()->endCountWithTimeout();
    // While the event runs, the same gift isn't reported as due; it is once the time is over.
    EXPECT_TRUE(IEventRewards::instance()->isAnyDue());
    std::string windows;
    // Closes one window a second, for 30 seconds at most, until the event has ended. Every name
    // gets a space behind it, hence the space in "BuoysSummary ", which must be the last.
    for (int i = 0; i < 30 && map->isActive(); ++i) {
        game.seconds(1);
        if (auto popup = PopupManager::instance()->activePopup()) windows += popup->node()->name + " ";
        PopupManager::instance()->closeActivePopup();
    }
    EXPECT_FALSE(isOnMap());
    EXPECT_FALSE(map->isActive());
    EXPECT_TRUE(windows.ends_with("BuoysSummary ")) << windows;
    EXPECT_EQ(PlayerWallet::of("horn")->balance(), balls + 1);
}

TEST_F(MapsTest, oneThatCannotBeLoadedLeadsBackToTheIslandWhichTakesTaps) {
    std::string way;
    // Listening begins after the fixture has loaded its scenes, so the string holds only the way
    // of this test: the attempt, then the return.
    SceneLoaderManager::instance()->sceneLoadStart.add([&](const std::string& scene) { way += scene + " "; });
    LobbyToLobbyPasser::setActiveSingleEventName("nowhere");
    D::i<IQuestSceneManager>()->loadScene(QuestScene::singleEventsScene);
    game.seconds(10);
    EXPECT_EQ(way, "SingleEventsLobby Lobby ");
    EXPECT_FALSE(SceneLoaderManager::instance()->isLoading());
    EXPECT_FALSE(PopupManager::instance()->invisibleLocker->isShowed());
}

TEST_F(MapsTest, whoLooksAwayWhileOneLoadsFindsItThere) {
    begin();
    map->goToSingleEventsScene();
    // Each frame of loading is followed by another pause, so the interruption hits whatever step
    // the loading has reached, not just one chosen moment.
    do {
        game.pause();
        game.resume(60);
        game.frames(1);
    } while (SceneLoaderManager::instance()->isLoading());
    watch();
    EXPECT_TRUE(isOnMap());
    EXPECT_FALSE(map->isFinished());
}

// A game server may send another calendar at any time.
TEST_F(MapsTest, goOnWithAChainThatGetsShorterMeanwhile) {
    map = events->getEventByName("treasureMap").as<LevelsChainSingleEvent>();
    map->levelShowFrom = 0;
    begin();
    events->debugDeactivateEvent(map); // the pause before the second one
    auto change = [](const char* calendar) {
        D::i<GameParameters>()->change(SinglePlayerEventsCalendar::calendarKey, JSONNode::parse(calendar));
    };
    // Now the chain has a single entry, although the second one was next. The clock moves three
    // days, more than the cooldown of 172800 seconds, which is two days, so the remaining entry
    // has to run.
    change(R"({"chain": [{"name": "treasureMap", "duration": 432000, "cooldown": 172800}]})");
    DateTimeProvider::setNow(DateTimeProvider::now() + std::chrono::days(3));
    SceneLoaderManager::instance()->sceneLoaded.raise();
    EXPECT_TRUE(map->isActive());
    // An empty calendar takes away the running event's entry as well; ending it must still work.
    change("{}");
    events->debugDeactivateEvent(map);
    EXPECT_FALSE(map->isActive());
}

// A chain of three, over restarts. The parameters are those of the player's folder.
TEST(EventChain, keepsOrderAndPauseOverRestarts) {
    // The process id keeps test runs at the same time out of each other's folder.
    auto folder = std::filesystem::path(testing::TempDir()) / ("chain-" + std::to_string(getpid()));
    Options options = TestGame::withContent();
    options.data = folder;
    DateTime start;
    { // the first start brings the parameters there
        TestGame game(options);
        Scenes::load("Preloader");
        game.seconds(2);
        start = DateTimeProvider::now();
    }
    // Read and replaced while no game is alive: the first one ended with its block, and the next
    // reads the folder when it starts.
    auto file = folder / "parameters.json";
    auto parameters = JSONNode::parse(Files::read(file).value());
    JSONArray chain;
    for (const char* name : {"one", "two", "three"}) {
        JSONClass row, own;
        row.add("name", name);
        row.add("duration", 5 * 86400);
        row.add("cooldown", 2 * 86400);
        row.add("level", 0);
        chain.add(row);
        // The row in the calendar says when an event runs; this object, stored under the event's
        // name, says what it is. All three share one bundle.
        own.add("bundle", "buoys");
        own.add("levelShowFrom", 0);
        parameters.add(name, own);
    }
    parameters["singlePlayerEventsCalendar"].add("chain", chain);
    Files::replace(file, parameters.toString());

    // Which one runs on the island so many hours after the start; with `ends` its time is over then.
    auto running = [&](TestGame& game, int hours, bool ends = false) {
        DateTimeProvider::setNow(start + std::chrono::hours(hours));
        SceneLoaderManager::instance()->reloadScene();
        game.seconds(3);
        breakOffTalk();
        auto manager = D::i<SinglePlayerEventManager>();
        std::string names;
        // Names are joined without a space, so two events at once would read "onetwo" and match
        // nothing. The name is added before the event is ended, so the caller still learns what
        // ran.
        for (auto& info : manager->calendar().chainInfos())
            if (auto event = manager->getEventByName(info.name); event->isActive()) {
                names += event->name();
                if (ends) manager->debugDeactivateEvent(event);
            }
        game.seconds(0.5);
        return names;
    };
    {
        TestGame game(options);
        Scenes::load("Preloader");
        game.seconds(3);
        EXPECT_EQ(running(game, 1), "one");
        // "one" ends at hour 24 and the pause takes 48 hours, so "two" may start from hour 72:
        // still nothing at 71, after the restart, but at 73 it runs.
        EXPECT_EQ(running(game, 24, true), "one");
        EXPECT_EQ(running(game, 48), "") << "a pause of two days";
    }
    TestGame game(options);
    Scenes::load("Preloader");
    game.seconds(3);
    EXPECT_EQ(running(game, 71), "");
    EXPECT_EQ(running(game, 73, true), "two");
    // "two" ended at hour 73, which would mean waiting until 121. With the clock back at 24 the
    // wait is cut to 48 hours from there, until 72, so "three" runs at 73.
    EXPECT_EQ(running(game, 24), "") << "the clock was set back";
    EXPECT_EQ(running(game, 73, true), "three") << "nobody waits longer than the pause is";
    // "three" ended at 73, its pause lasts until 121, and after the last entry the chain starts
    // over.
    EXPECT_EQ(running(game, 122), "one");
    std::filesystem::remove_all(folder);
}

}
