/*
 * Plays small boards, written as text, through a real session on an engine that is stepped by
 * hand, and checks moves, results, mixing, hints, sectors and the clock. `start` loads and resumes
 * a level; a test then usually swaps two places and calls `settle`, which runs frames until the
 * board rests or the level is decided. A test that starts another board first destroys the node of
 * the session before it. The top line of a board text is its highest row, while `at` counts rows
 * from the bottom.
 */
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

// Each callback appends its own word, so `heard` shows the order of the calls as well as any that
// come twice.
struct StoryOfALevel : BaseInGameStateObserverElement {
    std::string heard;
    void inited() override { heard += "inited "; }
    void loaded() override { heard += "loaded "; }
    void started() override { heard += "started "; }
    void resumed() override { heard += "resumed "; }
    void paused() override { heard += "paused "; }
    void finished() override { heard += "finished "; }
    void onPreWin() override { heard += "preWin "; }
    void onGameWin() override { heard += "win "; }
    void onPreLose() override { heard += "preLose "; }
    void onGameLoss() override { heard += "loss "; }
    static void describe(Describe<StoryOfALevel>&);
};

DESCRIBE(StoryOfALevel) { d.base<BaseInGameStateObserverElement>(); }

namespace {

class SessionTest : public testing::Test {
protected:
    // Adds the name and the colours, so a test's text begins with moves or seconds. Problems in
    // the text are reported as failures of the test. The board is not at rest on return: only 20
    // frames have run since `resume`, and some tests look at it in just that state.
    void start(const std::string& text) {
        std::vector<LevelText::Problem> errors;
        std::shared_ptr<InGameModel> board =
            LevelText::read("name: Test\ncolours: red green blue yellow\n" + text, errors);
        for (auto& error : errors) ADD_FAILURE() << error.line << ": " << error.text;
        auto level = std::make_shared<LvlModel>(1, "1");
        level->setInGame(board);
        session = SceneNode::create("Session")->add<FMInGameCycleController>();
        engine.frames(1);
        session->loadBoard(level);
        session->startGame();
        session->resume();
        engine.frames(20);
    }
    // Both numbers count from 0 and row 0 is the bottom one, whereas places in the level text
    // count from 1: `noShuffle: 3,3` is `at(2, 2)`.
    Ref<CellPosition> at(int column, int row) {
        return session->grid()->globalGetCellPositionForced({column, row});
    }
    // Until the player may move again, or the level is decided.
    void settle() {
        // A frame runs before the first check, so a swap made just before the call gets under way
        // and the old rest is not taken for the new one. After 1280 frames without rest the test
        // fails instead of hanging.
        for (int i = 0; i < 64 * 20; ++i) {
            engine.frames(1);
            bool isDecided = session->currentGameResult() == GameResult::win ||
                             session->currentGameResult() == GameResult::preLoss;
            if (isDecided ||
                (!session->isSomethingHappening() && !session->canSomethingHappen() &&
                 session->isUserInterventionAwaiting() && session->grid()->isAllCellPositionsUnlocked()))
                return;
        }
        ADD_FAILURE() << "the board never comes to rest";
    }

    // Declared before `session`, so it is built first and destroyed last.
    engine::TestEngine engine;
    Ref<FMInGameCycleController> session;
};

}

TEST_F(SessionTest, aSwapThatMatchesNothingGoesBack) {
    start("moves: 5\ngoals: redBlock 3\nboard:\n  R G B Y\n  G B Y R\n  R Y G B\n  R G R Y\n");
    auto red = at(0, 3)->block();
    // The top row becomes G R B Y and column 0 reads G G R R from the top, so there are never
    // three in a line. After 0.15 seconds the red block is already in its new place but the swap
    // is still running, which is why another one is refused.
    ASSERT_TRUE(session->swap(at(0, 3), at(1, 3)));
    engine.seconds(0.15);
    EXPECT_EQ(at(1, 3)->block(), red);
    EXPECT_FALSE(session->swap(at(0, 0), at(1, 0))) << "one at a time";
    settle();
    EXPECT_EQ(at(0, 3)->block(), red);
    EXPECT_EQ(session->currentStep(), 0);
    EXPECT_EQ(session->currentInGameResources()[0]->amount(), 5);
}

TEST_F(SessionTest, theLastMoveThatReachesTheGoalWins) {
    start("moves: 1\ngoals: redBlock 3\nboard:\n  R G B Y\n  G B Y R\n  G R Y B\n  R Y R Y\n");
    // The red at (1, 1) changes places with the yellow below it, and the bottom row becomes R R R
    // Y. That takes the only move and brings the three reds at the same time, so the win has to be
    // seen before the lack of moves.
    ASSERT_TRUE(session->swap(at(1, 1), at(1, 0)));
    settle();
    EXPECT_EQ(session->currentGameResult(), GameResult::win);
}

TEST_F(SessionTest, nobodyMovesAfterTheLastMove) {
    start("moves: 1\ngoals: blueBlock 90\nboard:\n  R G B Y\n  G B Y R\n  G R Y B\n  R Y R Y\n");
    ASSERT_TRUE(session->swap(at(1, 1), at(1, 0)));
    // Looks at every single frame, since a moment of waiting for the player between the match and
    // the end of the level would be enough to let in a move too many.
    for (int i = 0; i < 64 * 3; ++i) {
        engine.frames(1);
        ASSERT_FALSE(session->isUserInterventionAwaiting()) << i;
    }
}

// Under a rock nothing falls, and the walls keep the others from sliding in.
TEST_F(SessionTest, aBlockThatIsPushedIntoAFreePlaceStaysWhereItMatches) {
    // The wall entries name the block at (1, 3), the green one right of the rock, and close its
    // left and lower sides.
    std::string rest = "goals: blueBlock 90\nwall: 2,4 left, 2,4 down\nboard:\n  # G B Y\n";
    start("moves: 5\n" + rest + "  . R Y B\n  R G B Y\n  R B G B\n");
    ASSERT_FALSE(at(0, 2)->block());
    // The free place is (0, 2). Red pushed into it stands on two reds in column 0, so the move
    // counts as a step.
    ASSERT_TRUE(session->swap(at(1, 2), at(0, 2)));
    settle();
    EXPECT_EQ(session->currentStep(), 1);

    destroyNow(session->node());
    start("moves: 5\n" + rest + "  . Y R B\n  R G B Y\n  R B G B\n");
    auto yellow = at(1, 2)->block();
    // Yellow in the same place stands on two reds and matches nothing, so it goes back, the place
    // is free again and no step is counted.
    ASSERT_TRUE(session->swap(at(1, 2), at(0, 2)));
    settle();
    EXPECT_EQ(at(1, 2)->block(), yellow);
    EXPECT_FALSE(at(0, 2)->block());
    EXPECT_EQ(session->currentStep(), 0);
}

TEST_F(SessionTest, aBoardWithoutASwapIsMixedUnlessABonusIsLeft) {
    std::string board = "  R G B Y\n  B Y R G\n  R G B Y\n";
    std::string more =
        "moves: 5\ngoals: blueBlock 90\nnoShuffle: 1,1\nlegend: f = fireworkBlockView\nboard:\n";
    start(more + board);
    settle();
    // There was no swap at first, so one can be there now only because the blocks were mixed. The
    // red at (0, 0) is named in `noShuffle` and has to stay.
    EXPECT_FALSE(session->availableShuffles().empty());
    EXPECT_EQ(at(0, 0)->block()->blockModel->view, "redBlock");

    destroyNow(session->node());
    // The bottom row has no swap here either, but the firework at (0, 2) can still be set off, so
    // the player has something to do and nothing is mixed.
    start(more + "  f # # #\n  # # # #\n  R G B Y\n");
    settle();
    EXPECT_TRUE(session->availableShuffles().empty());
    EXPECT_EQ(session->fireableBonuses(), CellPositions{at(0, 2)});
}

// The upper board has a swap and no box.
TEST_F(SessionTest, aPartWithAllThatIsLeftIsMixedWhenNothingCanBeDoneThere) {
    // Rows 1 and 0 form the lower board, and the empty row 2 parts it from the upper one. The box
    // `1` lies only in the lower board, so a goal of boxes alone can't be served above, while red
    // blocks can.
    const struct {
        const char *what, *goals, *lower, *letters; // of the lower board at first
        bool isMixed;
    } cases[] = {
        {"no swap", "bv_box1 1", "  R G B R\n  B R Y 1\n", "RGBRBRYB", true},
        {"a bonus is left", "bv_box1 1", "  R G f R\n  B R Y 1\n", "RGFRBRYB", false},
        {"the other board serves a goal, too", "bv_box1 1, redBlock 9", "  R G B R\n  B R Y 1\n", "RGBRBRYB",
         false},
    };
    // Reads the lower board in the order of its text, by the first letter of each view: R G B R
    // over B R Y 1 gives RGBRBRYB, where the last B is the box.
    auto lettersBelow = [this] {
        std::string letters;
        for (int row : {1, 0})
            for (int column = 0; column < 4; ++column)
                letters += char(std::toupper(at(column, row)->block()->blockModel->view[0]));
        return letters;
    };
    for (auto& one : cases) {
        SCOPED_TRACE(one.what);
        if (session) destroyNow(session->node());
        start("moves: 5\ngoals: " + std::string(one.goals) +
              "\nlegend: f = fireworkBlockView\nboard:\n  R R G R\n  - - - -\n" + one.lower);
        settle();
        // The first order has no swap, so a mix that brings one can't end in the same letters.
        EXPECT_EQ(lettersBelow() != one.letters, one.isMixed);
        EXPECT_EQ(at(2, 3)->block()->blockModel->view, "greenBlock") << "the upper one stays as it is";
        if (one.isMixed) {
            // The upper board has a swap all the time, so the hint must be one from the part that
            // was mixed.
            EXPECT_LT(session->hintedShuffle()->sourceCellPosition->globalRow, 2);
        }
    }
}

TEST_F(SessionTest, aSwapTellsWhatCoversItsMatch) {
    start(
        "moves: 5\ngoals: bv_plague 2\nlegend: a = bv_plague + redBlock, b = bv_plague + greenBlock\nboard:\n"
        "  G G R G\n  Y G B Y\n  a a G b\n  B Y R G\n");
    std::vector<CellPositions> covered;
    session->matchCovered.add({session.get(), [&](const CellPositions& one) { covered.push_back(one); }});
    // The green at (2, 1) makes way for a red, which gives three reds in row 1. Two of them, at
    // (0, 1) and (1, 1), are under `bv_plague`, so the match is reported as covered and the swap
    // goes back without a step.
    session->swap(at(2, 0), at(2, 1));
    settle();
    EXPECT_EQ(covered, (std::vector<CellPositions>{{at(1, 1), at(0, 1)}}));
    EXPECT_EQ(session->currentStep(), 0);
    session->swap(at(0, 0), at(1, 0));
    settle();
    EXPECT_EQ(covered.size(), 1u) << "that is no match anyway";
}

TEST_F(SessionTest, aBreathShowsHowGravityRunsOnAnIdleBoard) {
    // Gravity runs left in columns 0 and 1 of the three lower rows and down elsewhere, so the way
    // leads down column 3 and then along the bottom row to (0, 0).
    start("moves: 5\ngoals: blueBlock 90\ngravity: 1-2,1-3 left\nboard:\n  - - - o o\n  o o o o o\n"
          "  o o o o o\n  o o o o o\n");
    settle();
    session->idleTime()->playWindAnimation();
    // Holds each place once, in the order in which its block first left its rest position.
    std::vector<IntVector2> moved;
    for (int i = 0; i < 64 * 2; ++i) {
        engine.frames(1);
        for (auto& position : session->grid()->globalCellPositionList())
            if (position->block()->node()->localPosition() != Vec3() &&
                !std::ranges::count(moved, IntVector2(*position)))
                moved.push_back(*position);
    }
    // A place that never moved gives `end()`, which is behind all others, so the comparisons also
    // show that the earlier place of each pair did move. Only (0, 0) needs a check of its own.
    auto when = [&](int column, int row) { return std::ranges::find(moved, IntVector2{column, row}); };
    EXPECT_LT(when(3, 3), when(3, 0)) << "down";
    EXPECT_LT(when(2, 0), when(1, 0)) << "then to the left";
    EXPECT_LT(when(1, 0), when(0, 0));
    EXPECT_NE(when(0, 0), moved.end());
}

TEST_F(SessionTest, aResourceRunsOutOnceAndIsRestoredOnce) {
    auto model = std::make_shared<StepsInGameResourceModel>();
    model->stepCount = 1;
    InGameResource moves(model);
    std::string heard;
    moves.hasRanOut.add({[&] { heard += "out "; }});
    moves.restored.add({[&] { heard += "back "; }});
    moves.modifyAmount(-1);
    // The amount is already 0 and stays there, but the attempt still counts as spent: 2 in total.
    // That is why 5 and 1 more give 6 below, and why `out` is heard just once.
    moves.modifyAmount(-1);
    EXPECT_TRUE(moves.isEnded());
    EXPECT_EQ(moves.totalSpent(), 2);
    moves.modifyAmount(5);
    moves.modifyAmount(1);
    EXPECT_EQ(moves.amount(), 6);
    EXPECT_EQ(heard, "out back ");
    // 6 + 994 is 1000, the highest amount here that still counts for the win; with 1001 the count
    // drops to 0.
    moves.modifyAmount(994);
    EXPECT_EQ(moves.getWinStepCount(), 1000);
    moves.modifyAmount(1);
    EXPECT_EQ(moves.getWinStepCount(), 0);
}

TEST_F(SessionTest, boostsAreStepsButNoMoves) {
    ComponentProvider::registerInSingleScope<GameEventManager>();
    struct Listener : IGameEventObserver {
        std::vector<int> counts;
        void onNext(const std::string&, const std::shared_ptr<GameEventsArgs>& args) override {
            counts.push_back(args->getArg("count").to<int>());
        }
    } listener;
    // Subscribed before `start`, so that no step of this session is missed.
    D::i<GameEventManager>()->subscribe(&listener, "nextStep");
    start("moves: 5\ngoals: blueBlock 90\nboard:\n  R G B Y\n  G B Y R\n  G R Y B\n  R Y R Y\n");
    session->swap(at(1, 1), at(1, 0));
    settle();
    // The swap has made one step and left 4 moves. Finishing a boost changes neither number.
    session->finishStep(UserIntervention::boostUsing);
    EXPECT_EQ(session->currentStep(), 1);
    EXPECT_EQ(session->currentInGameResources()[0]->amount(), 4);
    EXPECT_EQ(listener.counts, (std::vector{0, 1}));
    // The manager was given a pointer to a local object, so it has to be released before the test
    // ends. Clearing the provider keeps the manager out of the tests that follow.
    D::i<GameEventManager>()->unsubscribe(&listener, "nextStep");
    ComponentProvider::clear();
}

TEST_F(SessionTest, aStepTellsWhatThePlayerDid) {
    start("moves: 5\ngoals: blueBlock 90\nlegend: f = fireworkBlockView\nboard:\n  R G B Y\n  G B Y R\n"
          "  G f f B\n  R Y R Y\n");
    EXPECT_FALSE(session->isLastUserInterventionContainsCombo());
    ASSERT_TRUE(session->swap(at(1, 1), at(2, 1)));
    settle();
    EXPECT_TRUE(session->isLastUserInterventionContainsCombo());
    EXPECT_EQ(session->lastUserInterventionType(), UserIntervention::gridModification);
    // The answers are about the last intervention only, so the boost wipes out the combo of the
    // two fireworks.
    session->finishStep(UserIntervention::boostUsing);
    EXPECT_FALSE(session->isLastUserInterventionContainsCombo());
    EXPECT_EQ(session->lastUserInterventionType(), UserIntervention::boostUsing);
}

TEST_F(SessionTest, aBonusSwappedWithAPlainBlockIsNoPair) {
    start("moves: 5\ngoals: blueBlock 90\nlegend: f = fireworkBlockView\nboard:\n  R G B Y\n  G B Y R\n"
          "  G f R B\n  R Y R Y\n");
    // Red at (1, 1) lines up with nothing, so it is the firework and not a match that makes this a
    // move and takes one of the five.
    ASSERT_TRUE(session->swap(at(1, 1), at(2, 1)));
    settle();
    EXPECT_EQ(session->currentInGameResources()[0]->amount(), 4);
    EXPECT_FALSE(session->isLastUserInterventionContainsCombo());
}

TEST_F(SessionTest, knowsAlsoTheGroundThatTheLevelDoesNotName) {
    start("moves: 5\ngoals: blueBlock 90\nboard:\n  R G B Y\n  G B Y R\n  G R Y B\n  R Y R Y\n");
    auto isIvy = [](const CellModel& model) { return model.view == "ivyCellView"; };
    EXPECT_TRUE(session->cellModelBank().getModelByPredicate(isIvy));
    // Ground that the level doesn't name is added to the session's bank, but the ids from the
    // level must still lead to the same views.
    for (auto& cell : session->grid()->level().cellBank)
        EXPECT_EQ(session->cellModelBank().getModelById(cell->id)->view, cell->view);
}

TEST_F(SessionTest, whoWaitsForAQuietBoardWaitsForTheOneBeforeToo) {
    start("moves: 5\ngoals: blueBlock 90\nboard:\n  R G B Y\n  G B Y R\n  G R Y B\n  R Y R Y\n");
    settle();
    std::string heard;
    // `first` keeps the board busy for half a second, so `second`, though asked for at the same
    // time, must still be silent after 0.4 seconds and be heard by 0.8. The repeated `first` is
    // heard only once.
    Action<> first([&] { heard += "first ", session->confirmActivityFor(0.5); }),
        second([&] { heard += "second "; });
    for (auto& action : {first, second, first}) session->waitForNothingToHappen(action);
    engine.seconds(0.4);
    EXPECT_EQ(heard, "first ");
    engine.seconds(0.4);
    EXPECT_EQ(heard, "first second ");
}

TEST_F(SessionTest, aHintComesAfterAWhileAndGoesWhenItIsPutOff) {
    start("moves: 5\ngoals: blueBlock 90\nboard:\n  R G B Y\n  G B Y R\n  G R Y B\n  R Y R Y\n");
    settle();
    int shown = 0;
    for (auto& position : session->grid()->globalCellPositionList()) {
        position->block()->showHintAction.add({session.get(), [&] { ++shown; }});
        position->block()->hideHintAction.add({session.get(), [&] { --shown; }});
    }
    engine.seconds(4);
    EXPECT_EQ(shown, 0);
    // 5.5 seconds have now passed since the board came to rest. A hint marks the blocks of a
    // match, hence at least three.
    engine.seconds(1.5);
    EXPECT_GE(shown, 3);
    Lock other = session->idleTime()->lockHints();
    engine.frames(2);
    EXPECT_EQ(shown, 0);
}

TEST_F(SessionTest, whoComesLateHearsWhatHasHappened) {
    start("moves: 5\ngoals: blueBlock 90\nboard:\n  R G B Y\n  G B Y R\n  G R Y B\n  R Y R Y\n");
    // Makes a new observer each time. What it hears after its first frame is a replay of what came
    // before it, not events of its own time.
    auto listen = [&] {
        auto observer = SceneNode::create("Observer")->add<StoryOfALevel>();
        engine.frames(1);
        return observer->heard;
    };
    EXPECT_EQ(listen(), "inited loaded paused resumed ");
    // A result is replayed ahead of the states. Once the game is finished, `finished` takes the
    // place of `paused` and `resumed`.
    session->winToWin();
    EXPECT_EQ(listen(), "preWin win inited loaded paused resumed ");
    session->finishGame();
    EXPECT_EQ(listen(), "preWin win inited loaded finished ");
}

TEST_F(SessionTest, movesThatWereBoughtGoOn) {
    start("moves: 1\ngoals: blueBlock 90\nboard:\n  R G B Y\n  G B Y R\n  G R Y B\n  R Y R Y\n");
    ASSERT_TRUE(session->swap(at(1, 1), at(1, 0)));
    settle();
    ASSERT_EQ(session->currentGameResult(), GameResult::preLoss);
    // `preLoss` is not final: with moves to spend again, the result goes back to `unknown` and the
    // player's turn comes back.
    session->currentInGameResources()[0]->modifyAmount(5);
    engine.frames(10);
    EXPECT_EQ(session->currentGameResult(), GameResult::unknown);
    EXPECT_TRUE(session->isUserInterventionAwaiting());
}

TEST_F(SessionTest, theNextSectorIsPlayedOnceNothingIsLeftInThisOne) {
    start("moves: 5\ngoals: bv_box1 1\nsectors: 1-4,1-4 1, 6-9,1-4 2\nboard:\n"
          "  R G B Y - R G B Y\n  G B Y R - G B Y R\n  R Y G B - R Y G B\n  R G R Y - R G R 1\n");
    // Sector ids count from 0, so 1 is the right half. The only box lies there, and the left half
    // is passed over from the start.
    EXPECT_EQ(session->grid()->currentSector().sectorID(), 1);
    ASSERT_FALSE(session->availableShuffles().empty());
    for (auto& swap : session->availableShuffles()) EXPECT_TRUE(swap.sourceCellPosition->isInActiveSector());
}

TEST_F(SessionTest, plainBlocksGetNewColoursWhenNoOrderGivesASwap) {
    start("moves: 5\ngoals: blueBlock 90\nlegend: r = dirtyBlockView + redBlock, g = dirtyBlockView + "
          "greenBlock, b = dirtyBlockView + blueBlock, y = dirtyBlockView + yellowBlock\n"
          "board:\n  r g b\n  b y r\n  r g b\n");
    settle();
    EXPECT_EQ(session->currentGameResult(), GameResult::unknown);
    EXPECT_FALSE(session->availableShuffles().empty());
    destroyNow(session->node());
    // A board of rocks has no blocks that could be mixed or recoloured, so the level is lost
    // although all five moves are left.
    start("moves: 5\ngoals: blueBlock 90\nboard:\n  # # #\n  # # #\n");
    settle();
    EXPECT_EQ(session->currentGameResult(), GameResult::preLoss) << "nothing here ever moves";
}

TEST_F(SessionTest, aSectorIsPlayedAsLongAsAGoalNeedsIt) {
    std::string head = "moves: 5\nsectors: 1-4,1-3 1, 6-9,1-3 2\nlegend: t = bv_thing1\n";
    std::string plain = "board:\n  R G B Y - R G B Y\n  G B Y R - G B Y R\n  R Y G B - R Y G B\n";
    struct Case {
        const char* what;
        std::string more;
        int sector;
    };
    // Only the first entry names `Case`: the loop takes the type of the list from it, which bare
    // braces could not give. Each sector has 4 x 3 places, so 24 carpets fill both. With the first
    // 12 laid, sector 0 is done; with (3, 0) bare it is still needed. A thing in column 3, the
    // last of sector 0, lets the sector go, while one in column 2 holds it.
    for (const Case& one : {
             Case{"what generators bring", "goals: redBlock 90\n" + plain, 1},
             {"one box of two",
              "threshold: 1\ngoals: bv_box1 2\nboard:\n  R G B Y - R G B Y\n  G B Y R - G B Y R\n"
              "  R Y G 1 - R Y G 1\n",
              0},
             {"mats everywhere",
              "goals: make carpetCellView 24\n" + plain +
                  "ground:\n  c c c c - . . . .\n  c c c c - . . . .\n  c c c c - . . . .\n",
              1},
             {"no mat in a corner",
              "goals: make carpetCellView 24\n" + plain +
                  "ground:\n  c c c c - . . . .\n  c c c c - . . . .\n  c c c . - . . . .\n",
              0},
             {"a thing beside the next sector",
              "threshold: 1\ngoals: bv_thing1 1\nboard:\n  R G B Y - R G B Y\n  G B Y t - G B Y R\n"
              "  R Y G B - R Y G B\n",
              1},
             {"a thing one column away",
              "threshold: 1\ngoals: bv_thing1 1\nboard:\n  R G B Y - R G B Y\n  G B t R - G B Y R\n"
              "  R Y G B - R Y G B\n",
              0},
         }) {
        start(head + one.more);
        EXPECT_EQ(session->grid()->currentSector().sectorID(), one.sector) << one.what;
        destroyNow(session->node());
    }
}

TEST_F(SessionTest, aGoalThatIsReachedHoldsNoSector) {
    start("moves: 5\ngoals: bv_box1 1, cell bv_ice1 1\nsectors: 1-4,1-3 1, 6-9,1-3 2\nboard:\n"
          "  R G B Y - R G B Y\n  G B Y R - G B Y R\n  1 Y G 1 - R Y G B\n"
          "ground:\n  . . . . - i . . .\n  . . . . - . . . .\n  . . . . - . . . .\n");
    ASSERT_EQ(session->grid()->currentSector().sectorID(), 0);
    // Sector 0 has two boxes but the goal asks for one. Once this one is gone, the other at (3, 0)
    // serves no goal, and the ice in sector 1 is what remains.
    session->damagingManager()->damageCellPositions({at(0, 0)}, DamageType::Elements);
    settle();
    EXPECT_EQ(session->grid()->currentSector().sectorID(), 1);
}

TEST_F(SessionTest, aBoardWithoutASwapIsMixedButForThePlacesThatStay) {
    // Blue is the only colour with three blocks, and they lie on a diagonal, so no single swap
    // lines them up.
    start("moves: 5\ngoals: redBlock 9\nnoShuffle: 3,3\nboard:\n  R G B\n  G B Y\n  B Y R\n");
    auto& places = session->grid()->globalCellPositionList();
    EXPECT_FALSE(session->isUserInterventionAwaiting());
    auto isOnItsWay = [](const Ref<CellPosition>& position) {
        return position->block()->node()->localPosition().length() > 0;
    };
    // The mix is caught midway, 20 frames after `resume`: all blocks but the one at (2, 2) must be
    // away from their rest position.
    for (auto& position : places)
        EXPECT_EQ(isOnItsWay(position), position != at(2, 2)) << IntVector2(*position).toString();
    settle();
    EXPECT_FALSE(session->availableShuffles().empty());
    EXPECT_TRUE(std::ranges::none_of(places, isOnItsWay));
}

TEST_F(SessionTest, pausesAreCounted) {
    start("seconds: 10\ngoals: blueBlock 90\nboard:\n  o o o o\n  o o o o\n  o o o o\n");
    session->pause();
    session->pause();
    session->resume();
    // Two pauses and one `resume` leave the game paused, so these 3 seconds cost nothing. Up to
    // one second may have gone by during `start`.
    engine.seconds(3);
    int left = session->currentInGameResources()[0]->amount();
    session->resume();
    engine.seconds(3);
    EXPECT_GE(left, 9);
    EXPECT_EQ(session->currentInGameResources()[0]->amount(), left - 3);
    // Holds the clock without a pause, for as long as the lock lives.
    Lock lesson = session->lockClock();
    engine.seconds(3);
    EXPECT_EQ(session->currentInGameResources()[0]->amount(), left - 3);
}

TEST_F(SessionTest, everyGameComesToAnEnd) {
    start("moves: 25\ngoals: bv_box2 4, cell bv_ice2 4\nboard:\n  o o o o o o\n  o o o o o o\n  o o x x o o\n"
          "  2 2 o o 2 2\n  o o o o o o\nground:\n  . . . . . .\n  . . . . . .\n  . . . . . .\n"
          "  . . j j . .\n  . . j j . .\n");
    while (session->currentGameResult() == GameResult::unknown) {
        // A copy, because `swap` below refers into it while the board changes. Swaps are picked at
        // random, so each run plays another game.
        auto swaps = session->availableShuffles();
        ASSERT_FALSE(swaps.empty());
        auto& swap = swaps[size_t(Random::shared().range(0, int(swaps.size())))];
        ASSERT_TRUE(session->swap(swap.sourceCellPosition, swap.targetCellPosition));
        settle();
        // At rest, each place must hold a block that is neither locked nor collapsing, or the next
        // move would start from a broken board.
        for (auto& position : session->grid()->globalCellPositionList()) {
            ASSERT_FALSE(position->isLock());
            ASSERT_TRUE(position->block()) << position->debugCoordinatesString();
            ASSERT_FALSE(position->block()->isCollapsing());
        }
    }
    EXPECT_LE(session->currentStep(), 25);
}

}
