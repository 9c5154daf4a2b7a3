#include "level/session/FMInGameCycleController.h"

#include "core/eventbus/GameEventManager.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/Random.h"
#include "engine/scene/Time.h"
#include "level/session/BaseInGameStateObserverElement.h"
#include "models/ingame/LevelText.h"
#include "tests/support/TestEngine.h"

#include <gtest/gtest.h>

namespace game {

struct StoryOfALevel : BaseInGameStateObserverElement {
    std::string heard;
    void Inited() override { heard += "inited "; }
    void Loaded() override { heard += "loaded "; }
    void Started() override { heard += "started "; }
    void Resumed() override { heard += "resumed "; }
    void Paused() override { heard += "paused "; }
    void Finished() override { heard += "finished "; }
    void OnPreWin() override { heard += "preWin "; }
    void OnGameWin() override { heard += "win "; }
    void OnPreLose() override { heard += "preLose "; }
    void OnGameLoss() override { heard += "loss "; }
    static void describe(Describe<StoryOfALevel>&);
};

DESCRIBE(StoryOfALevel) { d.base<BaseInGameStateObserverElement>(); }

namespace {

class SessionTest : public testing::Test {
protected:
    void start(const std::string& text) {
        std::vector<LevelText::Problem> errors;
        std::shared_ptr<InGameModel> board =
            LevelText::Read("name: Test\ncolours: red green blue yellow\n" + text, errors);
        for (auto& error : errors) ADD_FAILURE() << error.line << ": " << error.text;
        auto level = std::make_shared<LvlModel>(1, "1");
        level->SetInGame(board);
        session = SceneNode::create("Session")->add<FMInGameCycleController>();
        engine.frames(1);
        session->loadBoard(level);
        session->startGame();
        session->resume();
        engine.frames(20);
    }
    Ref<CellPosition> at(int column, int row) {
        return session->Grid()->GlobalGetCellPositionForced({column, row});
    }
    // Until the player may move again, or the level is decided.
    void settle() {
        for (int i = 0; i < 64 * 20; ++i) {
            engine.frames(1);
            bool isDecided = session->CurrentGameResult() == GameResult::win ||
                             session->CurrentGameResult() == GameResult::preLoss;
            if (isDecided ||
                (!session->IsSomethingHappening() && !session->CanSomethingHappen() &&
                 session->IsUserInterventionAwating() && session->Grid()->isAllCellPositionsUnlocked()))
                return;
        }
        ADD_FAILURE() << "the board never comes to rest";
    }

    engine::TestEngine engine;
    Ref<FMInGameCycleController> session;
};

}

TEST_F(SessionTest, aSwapThatMatchesNothingGoesBack) {
    start("moves: 5\ngoals: redBlock 3\nboard:\n  R G B Y\n  G B Y R\n  R Y G B\n  R G R Y\n");
    auto red = at(0, 3)->block();
    ASSERT_TRUE(session->Swap(at(0, 3), at(1, 3)));
    engine.seconds(0.15);
    EXPECT_EQ(at(1, 3)->block(), red);
    EXPECT_FALSE(session->Swap(at(0, 0), at(1, 0))) << "one at a time";
    settle();
    EXPECT_EQ(at(0, 3)->block(), red);
    EXPECT_EQ(session->CurrentStep(), 0);
    EXPECT_EQ(session->CurrentInGameResources()[0]->Amount(), 5);
}

TEST_F(SessionTest, theLastMoveThatReachesTheGoalWins) {
    start("moves: 1\ngoals: redBlock 3\nboard:\n  R G B Y\n  G B Y R\n  G R Y B\n  R Y R Y\n");
    ASSERT_TRUE(session->Swap(at(1, 1), at(1, 0)));
    settle();
    EXPECT_EQ(session->CurrentGameResult(), GameResult::win);
}

TEST_F(SessionTest, nobodyMovesAfterTheLastMove) {
    start("moves: 1\ngoals: blueBlock 90\nboard:\n  R G B Y\n  G B Y R\n  G R Y B\n  R Y R Y\n");
    ASSERT_TRUE(session->Swap(at(1, 1), at(1, 0)));
    for (int i = 0; i < 64 * 3; ++i) {
        engine.frames(1);
        ASSERT_FALSE(session->IsUserInterventionAwating()) << i;
    }
}

// Under a rock nothing falls, and the walls keep the others from sliding in.
TEST_F(SessionTest, aBlockThatIsPushedIntoAFreePlaceStaysWhereItMatches) {
    std::string rest = "goals: blueBlock 90\nwall: 2,4 left, 2,4 down\nboard:\n  # G B Y\n";
    start("moves: 5\n" + rest + "  . R Y B\n  R G B Y\n  R B G B\n");
    ASSERT_FALSE(at(0, 2)->block());
    ASSERT_TRUE(session->Swap(at(1, 2), at(0, 2)));
    settle();
    EXPECT_EQ(session->CurrentStep(), 1);

    destroyNow(session->node());
    start("moves: 5\n" + rest + "  . Y R B\n  R G B Y\n  R B G B\n");
    auto yellow = at(1, 2)->block();
    ASSERT_TRUE(session->Swap(at(1, 2), at(0, 2)));
    settle();
    EXPECT_EQ(at(1, 2)->block(), yellow);
    EXPECT_FALSE(at(0, 2)->block());
    EXPECT_EQ(session->CurrentStep(), 0);
}

TEST_F(SessionTest, aBoardWithoutASwapIsMixedUnlessABonusIsLeft) {
    std::string board = "  R G B Y\n  B Y R G\n  R G B Y\n";
    std::string more =
        "moves: 5\ngoals: blueBlock 90\nnoShuffle: 1,1\nlegend: f = fireworkBlockView\nboard:\n";
    start(more + board);
    settle();
    EXPECT_FALSE(session->AvailableShuffles().empty());
    EXPECT_EQ(at(0, 0)->block()->blockModel->View, "redBlock");

    destroyNow(session->node());
    start(more + "  f # # #\n  # # # #\n  R G B Y\n");
    settle();
    EXPECT_TRUE(session->AvailableShuffles().empty());
    EXPECT_EQ(session->FireableBonuses(), CellPositions{at(0, 2)});
}

TEST_F(SessionTest, aBreathShowsHowGravityRunsOnAnIdleBoard) {
    start("moves: 5\ngoals: blueBlock 90\ngravity: 1-2,1-3 left\nboard:\n  - - - o o\n  o o o o o\n"
          "  o o o o o\n  o o o o o\n");
    settle();
    session->PlayWindAnimation();
    std::vector<IntVector2> moved;
    for (int i = 0; i < 64 * 2; ++i) {
        engine.frames(1);
        for (auto& position : session->Grid()->globalCellPositionList())
            if (position->block()->node()->localPosition() != Vec3() &&
                !std::ranges::count(moved, IntVector2(*position)))
                moved.push_back(*position);
    }
    auto when = [&](int column, int row) { return std::ranges::find(moved, IntVector2{column, row}); };
    EXPECT_LT(when(3, 3), when(3, 0)) << "down";
    EXPECT_LT(when(2, 0), when(1, 0)) << "then to the left";
    EXPECT_LT(when(1, 0), when(0, 0));
    EXPECT_NE(when(0, 0), moved.end());
}

TEST_F(SessionTest, aResourceRunsOutOnceAndIsRestoredOnce) {
    auto model = std::make_shared<StepsInGameResourceModel>();
    model->StepCount = 1;
    InGameResource moves(model);
    std::string heard;
    moves.HasRanOut.add({[&] { heard += "out "; }});
    moves.Restored.add({[&] { heard += "back "; }});
    moves.ModifyAmount(-1);
    moves.ModifyAmount(-1);
    EXPECT_TRUE(moves.isEnded());
    EXPECT_EQ(moves.TotalSpent(), 2);
    moves.ModifyAmount(5);
    moves.ModifyAmount(1);
    EXPECT_EQ(moves.Amount(), 6);
    EXPECT_EQ(heard, "out back ");
    moves.ModifyAmount(994);
    EXPECT_EQ(moves.getWinStepCount(), 1000);
    moves.ModifyAmount(1);
    EXPECT_EQ(moves.getWinStepCount(), 0);
}

TEST_F(SessionTest, boostsAreStepsButNoMoves) {
    ComponentProvider::RegisterInSingleScope<GameEventManager>();
    struct Listener : IGameEventObserver {
        std::vector<int> counts;
        void OnNext(const std::string&, const std::shared_ptr<GameEventsArgs>& args) override {
            counts.push_back(args->GetArg("count").to<int>());
        }
    } listener;
    D::I<GameEventManager>()->Subscribe(&listener, "nextStep");
    start("moves: 5\ngoals: blueBlock 90\nboard:\n  R G B Y\n  G B Y R\n  G R Y B\n  R Y R Y\n");
    session->Swap(at(1, 1), at(1, 0));
    settle();
    session->finishStep(UserIntervention::boostUsing);
    EXPECT_EQ(session->CurrentStep(), 1);
    EXPECT_EQ(session->CurrentInGameResources()[0]->Amount(), 4);
    EXPECT_EQ(listener.counts, (std::vector{0, 1}));
    D::I<GameEventManager>()->Unsubscribe(&listener, "nextStep");
    ComponentProvider::Clear();
}

TEST_F(SessionTest, whoWaitsForAQuietBoardWaitsForTheOneBeforeToo) {
    start("moves: 5\ngoals: blueBlock 90\nboard:\n  R G B Y\n  G B Y R\n  G R Y B\n  R Y R Y\n");
    settle();
    std::string heard;
    Action<> first([&] { heard += "first ", session->ConfirmActivityFor(0.5); }),
        second([&] { heard += "second "; });
    for (auto& action : {first, second, first}) session->WaitForNothingToHappen(action);
    engine.seconds(0.4);
    EXPECT_EQ(heard, "first ");
    engine.seconds(0.4);
    EXPECT_EQ(heard, "first second ");
}

TEST_F(SessionTest, aHintComesAfterAWhileAndGoesWhenItIsPutOff) {
    start("moves: 5\ngoals: blueBlock 90\nboard:\n  R G B Y\n  G B Y R\n  G R Y B\n  R Y R Y\n");
    settle();
    int shown = 0;
    for (auto& position : session->Grid()->globalCellPositionList()) {
        position->block()->ShowHintAction.add({session.get(), [&] { ++shown; }});
        position->block()->HideHintAction.add({session.get(), [&] { --shown; }});
    }
    engine.seconds(4);
    EXPECT_EQ(shown, 0);
    engine.seconds(1.5);
    EXPECT_GE(shown, 3);
    Lock other = session->LockHints();
    engine.frames(2);
    EXPECT_EQ(shown, 0);
}

TEST_F(SessionTest, whoComesLateHearsWhatHasHappened) {
    start("moves: 5\ngoals: blueBlock 90\nboard:\n  R G B Y\n  G B Y R\n  G R Y B\n  R Y R Y\n");
    auto listen = [&] {
        auto observer = SceneNode::create("Observer")->add<StoryOfALevel>();
        engine.frames(1);
        return observer->heard;
    };
    EXPECT_EQ(listen(), "inited loaded paused resumed ");
    session->WinToWin();
    EXPECT_EQ(listen(), "preWin win inited loaded paused resumed ");
    session->finishGame();
    EXPECT_EQ(listen(), "preWin win inited loaded finished ");
}

TEST_F(SessionTest, movesThatWereBoughtGoOn) {
    start("moves: 1\ngoals: blueBlock 90\nboard:\n  R G B Y\n  G B Y R\n  G R Y B\n  R Y R Y\n");
    ASSERT_TRUE(session->Swap(at(1, 1), at(1, 0)));
    settle();
    ASSERT_EQ(session->CurrentGameResult(), GameResult::preLoss);
    session->CurrentInGameResources()[0]->ModifyAmount(5);
    engine.frames(10);
    EXPECT_EQ(session->CurrentGameResult(), GameResult::unknown);
    EXPECT_TRUE(session->IsUserInterventionAwating());
}

TEST_F(SessionTest, theNextSectorIsPlayedOnceNothingIsLeftInThisOne) {
    start("moves: 5\ngoals: bv_box1 1\nsectors: 1-4,1-4 1, 6-9,1-4 2\nboard:\n"
          "  R G B Y - R G B Y\n  G B Y R - G B Y R\n  R Y G B - R Y G B\n  R G R Y - R G R 1\n");
    EXPECT_EQ(session->Grid()->currentSector().sectorID(), 1);
    ASSERT_FALSE(session->AvailableShuffles().empty());
    for (auto& swap : session->AvailableShuffles()) EXPECT_TRUE(swap.SourceCellPosition->isInActiveSector());
}

TEST_F(SessionTest, aBoardWithoutASwapIsMixedButForThePlacesThatStay) {
    start("moves: 5\ngoals: redBlock 9\nnoShuffle: 3,3\nboard:\n  R G B\n  G B Y\n  B Y R\n");
    auto& places = session->Grid()->globalCellPositionList();
    EXPECT_FALSE(session->IsUserInterventionAwating());
    auto isOnItsWay = [](const Ref<CellPosition>& position) {
        return position->block()->node()->localPosition().length() > 0;
    };
    for (auto& position : places)
        EXPECT_EQ(isOnItsWay(position), position != at(2, 2)) << IntVector2(*position).ToString();
    settle();
    EXPECT_FALSE(session->AvailableShuffles().empty());
    EXPECT_TRUE(std::ranges::none_of(places, isOnItsWay));
}

TEST_F(SessionTest, pausesAreCounted) {
    start("seconds: 10\ngoals: blueBlock 90\nboard:\n  o o o o\n  o o o o\n  o o o o\n");
    session->pause();
    session->pause();
    session->resume();
    engine.seconds(3);
    int left = session->CurrentInGameResources()[0]->Amount();
    session->resume();
    engine.seconds(3);
    EXPECT_GE(left, 9);
    EXPECT_EQ(session->CurrentInGameResources()[0]->Amount(), left - 3);
}

TEST_F(SessionTest, everyGameComesToAnEnd) {
    start("moves: 25\ngoals: bv_box2 4, cell bv_ice2 4\nboard:\n  o o o o o o\n  o o o o o o\n  o o x x o o\n"
          "  2 2 o o 2 2\n  o o o o o o\nground:\n  . . . . . .\n  . . . . . .\n  . . . . . .\n"
          "  . . j j . .\n  . . j j . .\n");
    while (session->CurrentGameResult() == GameResult::unknown) {
        auto swaps = session->AvailableShuffles();
        ASSERT_FALSE(swaps.empty());
        auto& swap = swaps[size_t(Random::shared().range(0, int(swaps.size())))];
        ASSERT_TRUE(session->Swap(swap.SourceCellPosition, swap.TargetCellPosition));
        settle();
        for (auto& position : session->Grid()->globalCellPositionList()) {
            ASSERT_FALSE(position->IsLock());
            ASSERT_TRUE(position->block()) << position->DebugCoordinatesString();
            ASSERT_FALSE(position->block()->isCollapsing());
        }
    }
    EXPECT_LE(session->CurrentStep(), 25);
}

}
