// What a tournament shows by views and steps that a bundle may bring.
#include "engine/device/Device.h"
#include "engine/device/Prefs.h"
#include "engine/ui/Label.h"
#include "live/events/battlepass/BattlePassEvent.h"
#include "live/events/framework/SinglePlayerEventManager.h"
#include "live/spare/CollectTournamentRewardBlob.h"
#include "live/spare/TournamentIdleScenarioContainer.h"
#include "live/spare/TournamentRewardView.h"
#include "live/tournaments/lobby/TournamentIdleScenarioItem.h"
#include "live/tournaments/windows/BaseTournamentRewardPopup.h"
#include "live/tournaments/windows/TournamentLeaderboard.h"
#include "lobby/scenarios/AbstractLobbyTutorial.h"
#include "tests/live/tournaments/TournamentPlay.h"
#include "tests/support/TestPopups.h"
#include "ui/bundles/AssetReference.h"
#include "ui/popups/PopupManager.h"
#include "ui/popups/PopupsList.h"
#include "ui/view/NumberText.h"

namespace game {

// The value of "life" is read as seconds. From 1800 up the text is whole hours, below that whole
// minutes: 7200 / 3600 gives "2", 1800 / 3600 is cut down to "0", 1799 / 60 gives "29". Gold is
// written as it is, and a missing value leaves the text empty.
TEST(TournamentRewardView, countsLivesInHoursOrMinutes) {
    TestGame game;
    auto node = SceneNode::create("Rewards");
    auto rewards = node->add<TournamentRewardView>();
    for (const char* resource : {"life", "gold"}) {
        auto view = SceneNode::create(resource, node);
        // Switched off here, so that the first case of each resource proves that trySetView
        // switches its view on.
        view->setActive(false);
        rewards->rewardView.push_back({resource, view, view->add<Label>()});
    }
    struct Case {
        std::string resource;
        std::optional<int> value;
        std::string text;
    };
    for (auto& [resource, value, text] : std::vector<Case>{{"life", 7200, "2"},
                                                           {"life", 1800, "0"},
                                                           {"life", 1799, "29"},
                                                           {"gold", 7200, "7200"},
                                                           {"gold", {}, ""}}) {
        auto shown = rewards->trySetView(resource, value);
        ASSERT_EQ(shown.size(), 1u) << resource;
        EXPECT_TRUE(shown[0]->isActive());
        EXPECT_EQ(shown[0]->get<Label>()->text, text) << resource;
    }
    // A resource without a view and a missing reward both give an empty list, so a caller can go
    // through the result without asking first.
    EXPECT_TRUE(rewards->trySetView("perch", 1).empty());
    EXPECT_TRUE(rewards->setRewardView(nullptr).empty());
}

// googletest makes a new fixture for each test, so the server starts with its defaults. A test
// sets what it needs on the server first and then builds a TournamentPlay, which gets the folder
// and the same server.
class TournamentStepsTest : public testing::Test {
protected:
    using States = BaseTournamentController::States;

    // A play is a local of the test's body and is gone by now, so the folder isn't removed under a
    // running game.
    ~TournamentStepsTest() override { std::filesystem::remove_all(folder); }

    // Builds the board straight from the link in the popups list, without going through
    // PopupManager. The node is switched on before objectiveInit hands it the tournament. The
    // tests that call this make their TestPopups first.
    static Ref<SceneNode> openBoard(const TournamentPlay& play) {
        AssetReference link(PopupsList::instance()->getInfoByName("TournamentBoard").link);
        auto board = instantiate(link.asset<SceneNode>(), SceneNode::create("Popups"));
        board->setActive(true);
        board->get<TournamentLeaderboard>()->objectiveInit({Value(play.tournament())});
        return board;
    }

    // The process id keeps tests that run side by side in several processes out of each other's
    // saves.
    const std::filesystem::path folder = "/dev/shm/tournament-steps-" + std::to_string(getpid());
    const std::shared_ptr<ScriptedServer> server = std::make_shared<ScriptedServer>();
};

TEST_F(TournamentStepsTest, eachAsksForItsTurnWhenItIsDue) {
    server->stage = 1;
    TournamentPlay play(folder, server);
    auto node = SceneNode::create("Steps");
    auto container = node->add<TournamentIdleScenarioContainer>();
    for (const char* name : {"Introduction", "StartConversation", "FinishConversation", "Leaderboard",
                             "LeagueUpdate", "RewardPopup"}) {
        // Found by its name at run time, so a step that was renamed or isn't registered stops the
        // test here with its name instead of failing at the dereference below.
        auto type = Type::find(std::string(name) + "TournamentIdleScenario");
        ASSERT_TRUE(type) << name;
        node->add(*type);
    }
    // The list is filled by hand, as no prefab does it here. The order of the names above matters:
    // scenarios[1] further down has to be StartConversation.
    container->scenarios = node->getAll<AbstractTournamentIdleScenario>();
    auto tournament = play.tournament();
    container->inject(tournament);
    // Joins the names of the steps that are due, each followed by a space. Comparing the whole
    // string therefore also proves that no other step asks for its turn.
    auto due = [&] {
        std::string names;
        for (auto& one : container->scenarios)
            if (one->checkCondition()) names += Type::of(*one).name() + " ";
        return names;
    };
    struct Case {
        States state;
        std::string due;
    };
    // One state after the other on the same tournament. In Main nothing is due by the state alone;
    // a conversation there also needs its flag, which is set after this loop.
    for (auto& [state, names] :
         std::vector<Case>{{States::Introduction, "IntroductionTournamentIdleScenario "},
                           {States::Qualifying, "RewardPopupTournamentIdleScenario "},
                           {States::Main, ""},
                           {States::Rewarding, "LeaderboardTournamentIdleScenario "},
                           {States::LeagueUpdate, "LeagueUpdateTournamentIdleScenario "}}) {
        tournament->setCurrentState(state);
        EXPECT_EQ(due(), names) << int(state);
    }
    tournament->setCurrentState(States::Main);
    tournament->windows()->setNeedToShowStartConversation(true);
    EXPECT_EQ(due(), "StartConversationTournamentIdleScenario ");

    bool isDone = false;
    // Has to be added before execute, because the step finishes within that call: isDone is looked
    // at without a frame in between.
    container->scenarios[1]->executionFinished.add(
        {tournament.get(), [&](IScenarioItem*) { isDone = true; }});
    container->scenarios[1]->execute(); // this one has nothing to say
    EXPECT_TRUE(isDone);
    // Having run, the step is no longer due, though the state is still Main. Otherwise it would
    // ask for its turn again and again.
    EXPECT_EQ(due(), "");
}

// Who was away for two tournaments reads the league of the second.
TEST_F(TournamentStepsTest, aLeagueIsToldByTheTournamentThatLedToIt) {
    server->stage = 1;
    server->league = "Iron";
    server->leagueBefore = "Wood";
    for (const char* counted : {"1.2027-02-01", "2.2027-02-04"}) {
        server->lastCounted = counted;
        // The round before has left this true. The play has to start with a tournament that isn't
        // counted yet, and the server counts it only afterwards.
        server->isCounted = false;
        // Without this the second round would start from what the first one saved.
        std::filesystem::remove_all(folder);
        TournamentPlay play(folder, server);
        server->isCounted = true;
        auto tournament = play.tournament();
        auto item = SceneNode::create("Item")->add<TournamentIdleScenarioItem>();
        item->eventId = server->kind;
        tournament->setCurrentState(States::LeagueUpdate);
        play.frames(5);
        ASSERT_TRUE(item->checkCondition());
        bool isTold = counted == server->id;
        EXPECT_FALSE(item->isPopupScenario()) << "it was earned";
        if (isTold) continue;
        item->execute();
        // Reached when the last counted tournament is another one than the server's own. The step
        // then ends without a popup, and the tournament is given up, which shows in its empty id.
        EXPECT_FALSE(PopupManager::instance()->isPopupOpenedOrOpening());
        EXPECT_EQ(tournament->id(), "") << "it is over";
    }
}

TEST_F(TournamentStepsTest, oneWithoutALastWordKeepsNothingElseAway) {
    server->stage = 1;
    TournamentPlay play(folder, server);
    auto tournament = play.tournament();
    auto item = SceneNode::create("Item")->add<TournamentIdleScenarioItem>();
    // The item gets no tournament, just the kind of event, so this has to be set before its
    // condition is asked.
    item->eventId = server->kind;
    tournament->setCurrentState(States::Main);
    tournament->windows()->setNeedToShowFinishConversation(true);
    // The flag stays set in both rounds, so the name of the talk alone decides. A step that was
    // due with no talk to show would hold up the others for nothing.
    for (std::string talk : {"", "cup_over"}) {
        tournament->windows()->finishConvName = talk;
        EXPECT_EQ(item->checkCondition(), !talk.empty());
    }
}

// Later ones have nothing to say, and keep nothing else away.
TEST_F(TournamentStepsTest, onlyABeginningThatIsToldCountsAsAWindow) {
    server->kind = "2";
    server->id = "2.2027-02-01";
    TournamentPlay play(folder, server);
    auto item = SceneNode::create("Item")->add<TournamentIdleScenarioItem>();
    item->eventId = server->kind;
    // Both rounds share one play, so the second knows that the introduction has been told. The
    // step is due both times and leads to Qualifying both times, but it counts as a popup just the
    // first time.
    for (bool isFirst : {true, false}) {
        play.tournament()->setCurrentState(States::Introduction);
        ASSERT_TRUE(item->checkCondition());
        EXPECT_EQ(item->isPopupScenario(), isFirst);
        item->execute();
        play.frames(5);
        EXPECT_EQ(play.state(), States::Qualifying);
        // Ends a talk that is still open, so that the next round doesn't start underneath it.
        breakOffTalk();
    }
}

TEST_F(TournamentStepsTest, aBubbleTellsWhatAChestHolds) {
    server->stage = 1;
    TournamentPlay play(folder, server);
    auto tournament = play.tournament().as<TournamentControllerWithSubTargets>();
    auto node = SceneNode::create("Bubble");
    auto bubble = node->add<CollectTournamentRewardBlob>();
    auto gifts = instantiate(Assets::load<SceneNode>("Widgets/Gifts"), node);
    // Hidden first, so that the two checks below tell a refused chest from an opened one.
    gifts->setActive(false);
    bubble->resourceBlob = gifts->get<ResourceViewFactoryMap>();
    bubble->teamTargetsText = node->add<Label>();
    bubble->inject(tournament);
    // The number of chests used as an index is one past the last: with n chests the valid ones are
    // 0 to n - 1. Such an index must leave the bubble closed.
    bubble->openRewardBlob(int(tournament->subTargets().teamTargetsAwardSettings().size()));
    EXPECT_FALSE(gifts->isActive()) << "there is no such chest";
    bubble->openRewardBlob(0);
    EXPECT_TRUE(gifts->isActive());
    EXPECT_EQ(tournament->subTargets().teamTargetsProgressText(2), "") << "behind the last chest is none";
    // Just the end of the text is compared, the goal of the first chest. What stands before the
    // slash depends on the scores of the team.
    EXPECT_TRUE(bubble->teamTargetsText->text.ends_with(
        " / " + NumberText::of(tournament->subTargets().getSubTargetScores(0))));
}

// An answer with so many people, the player being the first.
static std::string groupOf(int people, std::string answer) {
    std::string others;
    // The answer already holds two people, so the count begins at 2: for 5 people this adds "2",
    // "3" and "4". The doubled braces come out of the format as single ones.
    for (int i = 2; i < people; ++i)
        others += Text::format(R"("{0}": {{"game_name": "Otto", "league": "Wood", "score": 1}}, )", i);
    // Each added entry ends with a comma and goes in front of the entry "0", so the JSON stays
    // valid. An answer without that entry would make insert throw.
    return answer.insert(answer.find(R"("0": )"), others);
}

TEST_F(TournamentStepsTest, aPrizePromisesMilesOnlyToAVoyageThatTakesThem) {
    server->stage = 1;
    server->score = 900;
    TournamentPlay play(folder, server);
    play.seconds(2);
    auto popups = TestPopups::create();
    auto voyage = D::i<SinglePlayerEventManager>()->getEventByName("battlePass").as<BattlePassEvent>();
    D::i<SinglePlayerEventManager>()->debugActivateEvent(voyage,
                                                         DateTimeProvider::now() + std::chrono::days(3));
    play.seconds(2);
    ASSERT_TRUE(voyage->isReallyActivated());
    voyage->acceptEvent();
    auto tournament = play.tournament();
    AssetReference link(PopupsList::instance()->getInfoByName(tournament->windows()->rewardPopup).link);
    // The popup and the voyage have to agree. From progress 0 the reward still moves
    // levelsProgress, so miles are shown; from 165 it moves nothing, so they are hidden.
    for (bool isThere : {false, true}) {
        voyage->debugSetProgress(isThere ? 165 : 0);
        tournament->setCurrentState(BaseTournamentController::States::Rewarding);
        auto window = instantiate(link.asset<SceneNode>(), SceneNode::create("Popups"));
        window->setActive(true);
        auto popup = window->get<BaseTournamentRewardPopup>();
        popup->objectiveInit({Value(tournament)});
        // Read before addScore below, which changes the progress on which the promise rests.
        bool isPromised = popup->miles->isActive();
        EXPECT_EQ(isPromised, !isThere);
        int before = voyage->levelsProgress();
        voyage->addScore(tournament->battlePassReward());
        EXPECT_EQ(voyage->levelsProgress() > before, isPromised);
        destroy(window);
    }
}

TEST_F(TournamentStepsTest, onlyALongBoardKeepsTheOwnRowInSight) {
    server->stage = 1;
    server->score = 900;
    int people = 5;
    // Holds people by reference, so the loop below changes what the server answers next. That is
    // why people is declared before the play, which is destroyed first.
    server->instead = [&] { return groupOf(people, server->tournament()); };
    TournamentPlay play(folder, server);
    play.seconds(2);
    auto popups = TestPopups::create();
    AssetReference link(PopupsList::instance()->getInfoByName("TournamentBoard").link);
    for (people = 5; people <= 6; ++people) {
        // Asks again, since the play still has the answer for the former number. The frames let
        // the new one arrive, and the size check makes sure that it did.
        play.tournament()->getTournamentInfo();
        play.frames(5);
        ASSERT_EQ(int(play.tournament()->teamStat().teamStat().size()), people);
        auto board = instantiate(link.asset<SceneNode>(), SceneNode::create("Popups"));
        board->setActive(true);
        auto popup = board->get<TournamentLeaderboard>();
        popup->objectiveInit({Value(play.tournament())});
        // Moves the list by three rows, which takes the player's row at the top out of sight. With
        // 5 people the pinned row still stays away, with 6 it appears.
        popup->scrollView->content->setAnchoredPosition({0, 3 * TournamentLeaderboard::rowHeight});
        popup->onFrame();
        EXPECT_EQ(popup->pinned->isActive(), people > 5) << people;
        destroy(board);
    }
}

TEST_F(TournamentStepsTest, aClimbThatWasSeenDoesntOpenTheBoardAgain) {
    server->stage = 1;
    server->score = 500;
    TournamentPlay play(folder, server);
    play.seconds(2);
    auto popups = TestPopups::create();
    // With 500 points the player is ahead of the other one's 300, so a former place of 2 makes
    // this a climb.
    play.tournament()->myPrevPlace = 2;
    auto board = openBoard(play);
    play.tournament()->getTournamentInfo(); // the icon that opens the board asks, too
    play.frames(5);
    // An answer that comes while the board is open leaves the wish to show it standing. Hiding the
    // board has to clear it, or the board would open once more for the same climb.
    EXPECT_TRUE(play.tournament()->showLeaderboard);
    board->get<TournamentLeaderboard>()->hide(false);
    EXPECT_FALSE(play.tournament()->showLeaderboard);
}

TEST_F(TournamentStepsTest, whoLooksAtTheBoardAtTheEndSeesTheResultsAndGetsTheChestsOfTheOthers) {
    server->kind = "2";
    server->id = "2.2027-02-01";
    server->stage = 1;
    server->score = 500;
    TournamentPlay play(folder, server);
    play.seconds(2);
    auto popups = TestPopups::create();
    auto board = openBoard(play);
    // Reads the texts from the rows at each call, so it also follows rows that were rebuilt or put
    // in another order.
    auto scores = [&] {
        std::vector<std::string> texts;
        for (auto& row : board->allInChildren<TournamentPlayerBoardView>())
            texts.push_back(row->scores->text);
        return texts;
    };
    play.seconds(2);
    EXPECT_EQ(scores(), (std::vector<std::string>{"500", "300"}));
    // The server now has the final result: the other player has overtaken with 950, and this
    // tournament is the last one counted. The clock moves past the end only after that, so the
    // open board fetches these numbers.
    server->othersScore = 950;
    server->isCounted = true;
    server->lastCounted = server->id;
    play.setClock("2027-02-03 18:16");
    play.seconds(10);
    EXPECT_EQ(scores(), (std::vector<std::string>{"950", "500"}));
    // The player's own score is still 500, so it is the points of the others that reach the first
    // chest.
    EXPECT_EQ(play.tournament().as<TournamentControllerWithSubTargets>()->currentTeamTarget(), 1);
}

// The board opens before the server has answered.
TEST_F(TournamentStepsTest, theBoardShowsThePlacesOfNowAndNobodyWithoutAName) {
    server->stage = 1;
    server->score = 500;
    std::string name = "Marta";
    // Puts the current name in the place of "Marta", whose five letters are the length given to
    // replace. The name is held by reference, so each round below changes the next answer.
    server->instead = [&] {
        std::string answer = server->tournament();
        return answer.replace(answer.find("Marta"), 5, name);
    };
    TournamentPlay play(folder, server);
    play.seconds(2);
    auto popups = TestPopups::create();
    auto board = openBoard(play);
    auto first = [&] {
        auto rows = board->allInChildren<TournamentPlayerBoardView>();
        return rows[0]->playerName->text + " " + rows[0]->scores->text;
    };
    EXPECT_EQ(first(), "You 500");
    // Now above the player's 500, so the other one moves to the first row, the one whose name is
    // read.
    server->othersScore = 600;
    // Besides the empty name these are characters that draw nothing: U+200B, U+3164 and U+3000. A
    // check for an empty string alone would leave a row that seems to have no name.
    for (auto& [typed, shown] : std::vector<std::pair<std::string, std::string>>{
             {"Marta", "Marta"}, {"", "Somebody"}, {"\u200b\u3164", "Somebody"}, {" \u3000", "Somebody"}}) {
        name = typed;
        play.tournament()->getTournamentInfo();
        play.seconds(1);
        EXPECT_EQ(first(), shown + " 600");
    }
}

// A lesson that never counts as completed and ignores being marked so. If it is given just once,
// that is the doing of the board and not of the lesson. The counter is static, because the test
// doesn't hold the copy that gets started.
class TestLesson : public AbstractLobbyTutorial {
public:
    static inline int shown = 0;
    bool isTutorialCompleted() const override { return false; }
    static void describe(Describe<TestLesson>&);

protected:
    void startTutorial() override { ++shown; }
    void markTutorialAsCompleted(bool) override {}
};
DESCRIBE(TestLesson) { d.base<AbstractLobbyTutorial>(); }

TEST_F(TournamentStepsTest, theBoardGivesItsLessonOnce) {
    server->stage = 1;
    TournamentPlay play(folder, server);
    play.seconds(2); // its pictures are there
    auto popups = TestPopups::create();
    auto lesson = SceneNode::create("Lesson");
    lesson->add<TestLesson>();
    // Scenes::find passes over a switched-off node; otherwise the first round would find this one
    // while the board is still open.
    lesson->setActive(false);
    for (int i = 0; i < 2; ++i) {
        AssetReference link(PopupsList::instance()->getInfoByName("TournamentBoard").link);
        auto board = instantiate(link.asset<SceneNode>(), SceneNode::create("Popups"));
        board->setActive(true);
        auto popup = board->get<TournamentLeaderboard>();
        popup->tutorial = lesson;
        popup->objectiveInit({Value(play.tournament())});
        popup->onCloseButton();
        EXPECT_EQ(TestLesson::shown, 1);
        // In the first round the lesson shows up only after the board has gone. In the second it
        // is the one left from the first round, and the count stays at 1.
        EXPECT_EQ(bool(Scenes::find<TestLesson>()), i > 0) << "the board is still there";
        popup->hide(false);
        play.seconds(1);
        EXPECT_TRUE(Scenes::find<TestLesson>());
    }
}

// The level is opened before the server has answered.
TEST_F(TournamentStepsTest, slicesLieInTheFirstLevelOfARun) {
    server->kind = "2";
    server->id = "2.2027-02-03";
    server->end = "2027-02-05T18:00:00.000Z";
    server->stage = 1;
    // Asks through the interface anew each time, because the second play below brings its own
    // tournament.
    auto target = [] { return D::i<ICollectTournament>()->targetBlockView(); };
    {
        // The inner scope ends this play before the next one starts on the same folder, like a
        // game that was closed and opened again.
        TournamentPlay play(folder, server, "2027-02-03 12:00");
        ASSERT_EQ(play.state(), States::Main);
        EXPECT_EQ(target(), "cyanBlock");
        // The second start has no answer to go by, so the block has to come from what is written
        // here.
        Prefs::save();
    }
    // With a late answer the tournament stays in Standby, yet the level already needs its block.
    // The device is set online, so the wait is due to the server and not to a lost connection.
    server->fate = ScriptedServer::Fate::Late;
    TournamentPlay play(folder, server, "2027-02-03 13:00");
    Device::facts().online = true;
    ASSERT_EQ(play.state(), States::Standby);
    EXPECT_EQ(target(), "cyanBlock");
    // Past the end set above, a saved block must no longer count, even though the server still
    // hasn't said so.
    TournamentPlay::setClock("2027-02-05 19:00");
    EXPECT_EQ(target(), "") << "it is over";
}

}
