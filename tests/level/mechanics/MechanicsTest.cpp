/*
 * Plays small boards move by move and checks what special blocks, ground cells and level rules do
 * after a move, a boost or a hit. A test starts a board from a picture and option lines, acts on
 * it, lets it come to rest and reads views, counts and goals back. Places in the code count from 0
 * with row 0 at the bottom, while places in the option lines count from 1. Some tests start
 * several boards in a row, each with its own picture and rules.
 */
#include "core/log/DebugConsole.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Log.h"
#include "level/blocks/obstacles/CellGeneratorBlock.h"
#include "level/blocks/obstacles/ColorShuffleBlock.h"
#include "level/board/BlockFactoryController.h"
#include "level/board/GridOperationsHelper.h"
#include "level/board/MoveCounter.h"
#include "level/generation/BlockSetter.h"
#include "tests/support/PlayedBoard.h"

#include <gtest/gtest.h>

namespace game {

TEST(MoveCounter, actsEverySoManyMoves) {
    // A counter at 0 acts on the very next move and then on every third one. With 1 already
    // counted the first time is the third move, with 5 it is the second, as the count then reaches
    // 6. A period of 0 acts on each move, just like 1.
    struct {
        int period, counted;
        const char* acts;
    } cases[] = {{1, 0, "1111"}, {0, 5, "1111"}, {3, 0, "1001001"}, {3, 1, "0010010"}, {3, 5, "0100100"}};
    for (auto& [period, counted, wanted] : cases) {
        MoveCounter counter{period, counted};
        std::string acts;
        int left = counter.left();
        // Runs to the terminating zero of the expected string, so its length sets the number of
        // moves.
        for (size_t i = 0; wanted[i]; ++i) {
            acts += counter.next() ? '1' : '0';
            // The value of left() was read before next(), so a 1 has to announce exactly the moves
            // that act.
            EXPECT_EQ(acts.back() == '1', left == 1) << "what it says comes true";
            left = counter.left();
        }
        EXPECT_EQ(acts, wanted) << period << ' ' << counted;
    }
}

// The test framework creates a new object for each test, so no board is carried over from one to
// another.
class MechanicsTest : public testing::Test, public PlayedBoard {};

TEST_F(MechanicsTest, theCloudLiftsBootsEveryThirdMove) {
    start(plainRows + "  R G c b R G B\n" + plainRows,
          "legend: b = bv_thing1, c = bv_ghost\nnet: 1,1 bv_thing1\n");
    move();
    move();
    EXPECT_EQ(view(3, 2), "bv_thing1");
    move();
    EXPECT_EQ(view(3, 3), "bv_thing1");
    EXPECT_EQ(view(3, 2), "greenBlock") << "they change places";
}

TEST_F(MechanicsTest, aSquidSpitsInkWhereNoneCanSpread) {
    start(plainRows + "  R G B s R G B\n" + plainRows, "legend: s = bv_plagueEmitter\ngoals: bv_plague 1\n");
    move();
    EXPECT_EQ(count("bv_plague"), 0) << "not after the first move";
    move();
    EXPECT_EQ(count("bv_plague"), 1);
    // The goal line asks for one while there is no ink on the board. The piece that has just come
    // raises the goal instead of using it up.
    EXPECT_EQ(goal().remaining(), 2) << "all of it must go";
    move();
    EXPECT_EQ(count("bv_plague"), 2) << "now the ink spreads by itself";
}

TEST_F(MechanicsTest, inkKeepsToItsSideOfAWallAndPrefersWhatNoGoalWants) {
    // In zero-based places the ink lies at (0,1) and (1,1), and the walls close the top of both
    // and the bottom of the first. That leaves green at (2,1) and blue at (1,0). Green is wanted
    // by the goal, so the ink must take the blue one.
    start("  R G B\n  P P G\n  R B G\n", "goals: greenBlock 9\nelement: ink = bv_plague\nlegend: P = ink + "
                                         "blueBlock\nwall: 1,2 up, 2,2 up, 1,2 down\n");
    move();
    EXPECT_EQ(view(1, 0), "bv_plague");
}

TEST_F(MechanicsTest, raftsFloatOnByOnePlaceAfterEachMove) {
    start(plainRows + plainRows, "belt: 1,1 3,1 3,2 1,2\nground:\n  . . . . . . .\n  . . . . . . .\n  i . . "
                                 ". . . .\n  . . . . . . .\n");
    // Lists the six places in the order in which the belt runs. One step on therefore turns the
    // string by one: the last letter comes to the front.
    auto around = [this] {
        std::string views;
        for (auto [column, row] : {std::pair{0, 0}, {1, 0}, {2, 0}, {2, 1}, {1, 1}, {0, 1}})
            views += view(column, row)[0];
        return views;
    };
    std::string before = around();
    ASSERT_TRUE(at(0, 1).containsCell("bv_ice1"));
    move();
    EXPECT_EQ(around(), before.back() + before.substr(0, 5));
    // The ice began at (0,1), the last place of the loop, and so comes round to the first.
    EXPECT_TRUE(at(0, 0).containsCell("bv_ice1")) << "the ground goes along";
    session->finishStep(UserIntervention::boostUsing);
    settle();
    EXPECT_EQ(around(), before.back() + before.substr(0, 5)) << "not for a boost";
}

TEST_F(MechanicsTest, raftsWhoseWayCrossesItselfLoseNothing) {
    // The belt runs along the bottom row through (1,0) and comes down to (1,0) again before it
    // closes, so that place lies on the way twice. After three steps each place must still have
    // its cell and its block.
    start("  R G B Y R\n  B Y R G B\n  R G B Y R\n", "belt: 1,1 4,1 4,3 2,3 2,1\n");
    for (int i = 0; i < 3; ++i) move();
    for (auto& position : session->grid()->globalCellPositionList())
        EXPECT_TRUE(position->hasCell() && position->block()) << IntVector2(*position).toString();
}

TEST_F(MechanicsTest, whatMovesByItselfStandsWhereTheTextSaysAlsoInALevelWithSectors) {
    const std::string rows = "  R G B\n  B Y R\n  R G B\n", sectors = "sectors: 1-3,4-6 1, 1-3,1-3 2\n";
    // Option places count from the bottom of the whole picture, not of a sector. Row 4 is thus the
    // lowest row of the upper sector, row 3 in the code, and the butterfly that comes there stands
    // in row 4 after the move.
    start("  R G 1\n  B Y R\n  R G B\n" + rows,
          sectors + "belt: 1,4 2,4 2,5 1,5\nevent: 1 redButterfly 3,4\ngoals: bv_box1 1\n");
    EXPECT_TRUE(at(0, 3).inConveyer && at(1, 4).inConveyer);
    move();
    EXPECT_EQ(view(2, 4), "redButterfly") << "it has risen by one";
    start(rows + rows, sectors + "tunnel: 1,4 3,4\ngoals: home\n");
    EXPECT_EQ(view(0, 3), "characterBlockView");
}

TEST_F(MechanicsTest, eachBeltOfRaftsWaitsForTheOneBefore) {
    start(plainRows + plainRows, "belt: 1,1 2,1 2,2 1,2\nbelt: 5,1 6,1 6,2 5,2\n");
    std::string first = view(0, 0), second = view(4, 0);
    // The step is finished directly so that single frames can be watched. The loop stops as soon
    // as the first belt has gone on by one, and at that moment the second must still be where it
    // was.
    session->finishStep(UserIntervention::gridModification);
    for (int i = 0; i < 60 && view(1, 0) != first; ++i) engine.frames(1);
    EXPECT_EQ(view(4, 0), second) << "the first belt turns alone";
    settle();
    EXPECT_EQ(view(1, 0), first) << "each goes on by one place only";
    EXPECT_EQ(view(5, 0), second);
}

TEST_F(MechanicsTest, crabsClimbAfterEachMoveAndEscapeFromTheTop) {
    start(plainRows + plainRows,
          "legend: c = redCrabBlock\ngoals: redCrabBlock 2\ncrabs: every 9, most 1, from 1,1\n");
    hit(0, 0); // something falls while it climbs
    // Two moves take the crab from row 0 to the top row, and the third lets it out. The next crab
    // isn't due before the ninth move, so the count can fall to zero.
    start("  R G B\n  G B R\n  c R G\n",
          "legend: c = redCrabBlock\ngoals: redCrabBlock 2\ncrabs: every 9, most 1, from 1,1\n");
    move();
    EXPECT_EQ(view(0, 1), "redCrabBlock");
    EXPECT_EQ(view(0, 0), "greenBlock") << "they change places";
    move();
    move();
    EXPECT_EQ(count("redCrabBlock"), 0);
    EXPECT_EQ(goal().currentValue(), 0) << "that one doesn't count";
}

TEST_F(MechanicsTest, aCrabDoesNotEscapeFromTheBonusThatHitsIt) {
    const std::string bomb = "bigBombBlockView", rocket = "fireworkBlockView", ball = "multicolorBlock";
    for (auto& [first, second] : {std::pair(bomb, std::string("greenBlock")),
                                  {bomb, bomb},
                                  {rocket, bomb},
                                  {ball, "redBlock"},
                                  {ball, ball}}) {
        // The crab stands in the top row, right above the first bonus, so the move that sets off
        // the blast is also one on which it could leave. An escaped crab doesn't count for the
        // goal, so one remaining of two shows that it was hit.
        start("  P G B c R G B\n  B Y P 1 2 Y P\n" + plainRows,
              "legend: c = redCrabBlock, 1 = " + first + ", 2 = " + second +
                  "\ngoals: redCrabBlock 2\ncrabs: every 9, most 1, from 1,1\n");
        swap({3, 2}, {4, 2});
        EXPECT_EQ(goal().remaining(), 1) << first << " and " << second;
    }
}

TEST_F(MechanicsTest, crabsComeInColoursOfTheLevelAsOftenAsItSays) {
    start("  R G B R\n  G B R G\n  B R G B\n",
          "colours: red green blue\ngoals: redCrabBlock 9\ncrabs: every 2, most 3, from 1-4,1\n");
    // Adds up the three colours of the level, since the colour of a new crab isn't fixed. All
    // three that the rule allows come together on the second move.
    auto crabs = [this] { return count("redCrabBlock") + count("greenCrabBlock") + count("blueCrabBlock"); };
    move();
    EXPECT_EQ(crabs(), 0);
    move();
    EXPECT_EQ(crabs(), 3);
}

TEST_F(MechanicsTest, anIceMachineFreezesOneBlockBesideItself) {
    // The machine fills four places, one letter for each quarter, and the upper left one also
    // carries its main block.
    start("  R G B Y R G\n  G a b R G B\n  B c d G B Y\n  Y B G B Y R\n",
          "legend: a = iceGeneratorTopLeft + iceGeneratorBlockView, b = iceGeneratorTopRight, c = "
          "iceGeneratorBottomLeft, "
          "d = iceGeneratorBottomRight\n");
    move();
    EXPECT_EQ(count("iceBlock1"), 0) << "it rests while there is no ice";
    move();
    ASSERT_EQ(count("iceBlock1"), 1);
    move();
    EXPECT_EQ(count("iceBlock1"), 2);
    auto& places = session->grid()->globalCellPositionList();
    auto ice = std::ranges::find_if(places, [](auto& place) { return place->containsBlock("iceBlock1"); });
    (*ice)->block()->damage(DamageType::Boost);
    move();
    // There were two, and one was broken before this move. A machine that didn't pause would have
    // brought the count back to two.
    EXPECT_EQ(count("iceBlock1"), 1) << "not after the player has broken some";
}

TEST_F(MechanicsTest, eachHitOnABasketThrowsOutAMango) {
    start("  R G B Y R G\n  G a b R G B\n  B c d G B Y\n  Y B G B Y R\n",
          "element: basket = appleBasketView, lifeCount=4\ngoals: appleBlockView 4\nlegend: a = "
          "basketTopLeft + basket, "
          "b = basketTopRight, c = basketBottomLeft, d = basketBottomRight\n");
    for (int i = 1; i <= 4; ++i) {
        EXPECT_EQ(count("basketTopRight"), 1);
        // Hits the two lower quarters by turns. They draw on the one life count of the basket, so
        // four hits use it up wherever they land.
        hit(i % 2 ? 2 : 1, 1);
        settle();
        EXPECT_EQ(goal().currentValue(), i);
    }
    EXPECT_EQ(count("basketTopRight"), 0) << "it goes with the last one";
}

TEST_F(MechanicsTest, butterfliesComeByTheTimetableAndRise) {
    // The butterfly is due on the first move at (1,0), so it is first seen one row higher. The
    // boost lifts it to row 2 and the next move to row 3, the top, where the last move leaves it.
    start("  R G B\n  G B R\n  B R G\n  R G B\n", "event: 1 redButterfly 2,1\n");
    EXPECT_EQ(count("redButterfly"), 0);
    move();
    EXPECT_EQ(view(1, 1), "redButterfly") << "it comes and rises with the others";
    session->finishStep(UserIntervention::boostUsing);
    settle();
    EXPECT_EQ(view(1, 2), "redButterfly") << "after a boost, too";
    EXPECT_EQ(count("redButterfly"), 1) << "which brings no other one";
    move();
    move();
    EXPECT_EQ(view(1, 3), "redButterfly") << "it stays in the top row";
}

TEST_F(MechanicsTest, whatIsDueLaterComesWhenNoneIsLeft) {
    start("  R G B G\n  G B R B\n  B R G B\n  R G B R\n",
          "event: 1 redButterfly 2,1\nevent: 5 or earlier redButterfly 3,1\nevent: 9 or earlier redButterfly "
          "4,1\n");
    move();
    move();
    EXPECT_EQ(count("redButterfly"), 1) << "one is left";
    // By now the butterfly has risen from row 0 to row 2. With it gone, the one due on move 5
    // comes on move 3 already, at (2,0), and rises to row 1. The one for move 9 still waits.
    at(1, 2).block()->destroySelf();
    move();
    EXPECT_EQ(view(2, 1), "redButterfly");
    EXPECT_EQ(count("redButterfly"), 1) << "the others wait for their turn";
}

TEST_F(MechanicsTest, bonusesThatAreLeftComeAlongToTheNextSector) {
    start("  R G B Y R G\n  f B R G B Y\n  B R G R Y B\n  R G B B G R\n",
          "sectors: 1-3,1-4 1, 4-6,1-4 2\nlegend: f = fireworkBlockView\ngoals: bv_box1 1\n");
    session->grid()->goToNextSector();
    settle();
    engine.seconds(2);
    // Sector ids count from 0, so this is the second one.
    ASSERT_EQ(session->grid()->currentSector().sectorID(), 1);
    EXPECT_EQ(count("fireworkBlockView"), 1);
    EXPECT_FALSE(at(0, 2).containsBlock("fireworkBlockView"));
}

// The other one is below: what stood above it falls in first, but for the bonus, which has flown there.
TEST_F(MechanicsTest, aBonusAboveTheNextSectorComesAlongOnce) {
    start("  R G B\n  B Y G\n  R f B\n  G B Y\n  B R G\n  Y G R\n",
          "sectors: 1-3,4-6 1, 1-3,1-3 2\nlegend: f = fireworkBlockView\ngoals: bv_box1 1\n");
    ASSERT_EQ(session->grid()->currentSector().sectorID(), 1);
    engine.seconds(2);
    EXPECT_EQ(count("fireworkBlockView"), 1);
    std::string queue;
    // Takes the first model of each waiting stack. Above the lower sector, column 1 held the
    // rocket, yellow and green from bottom to top. The two colours wait in that order, and the
    // rocket is missing because it has come over already.
    for (auto& stack : at(1, 2).generator->forcedGenerationBlockQueue)
        queue += session->blockModelBank().getModelById(stack[0])->view + " ";
    EXPECT_EQ(queue, "yellowBlock greenBlock ");
}

TEST_F(MechanicsTest, nobodyMovesOnABoardThatIsAboutToGo) {
    std::vector<std::string> errors;
    // Kept in a variable because the same object is needed to take the listener off again. It
    // writes into a local list and must not stay registered after the test.
    Action<std::string, std::string, Log::Level> listener = [&](const std::string& text, const std::string&,
                                                                Log::Level level) {
        if (level != Log::Level::Warning && level != Log::Level::Log) errors.push_back(text);
    };
    DebugConsole::logMessageReceivedThreaded.add(listener);
    start("  R G B Y R G\n  1 B R G 1 Y\n  j R G R Y B\n  R G B B G R\n",
          "sectors: 1-3,1-4 1, 4-6,1-4 2\nlegend: j = jellyBlockView\ngoals: bv_box1 2\n");
    bool isLeaving = false;
    session->grid()->gridSectorIsGoingToChange.add({session.get(), [&] { isLeaving = true; }});
    // Breaks the box on the left, which is all that the first sector holds of the goal. The jelly
    // lies right below it and is still busy when the change of sector begins.
    hit(0, 2);
    for (int frame = 0; session->grid()->currentSector().sectorID() == 0; ++frame) {
        ASSERT_LT(frame, 1000);
        // From the signal on, every frame up to the change must refuse the player. Looking at the
        // end alone would miss a short moment in which a move was possible.
        EXPECT_FALSE(isLeaving && session->isUserInterventionAwaiting()) << frame;
        engine.frames(1);
    }
    EXPECT_FALSE(at(0, 1).containsBlock("jellyBlockView")) << "it bursts meanwhile";
    settle();
    EXPECT_TRUE(session->isUserInterventionAwaiting());
    DebugConsole::logMessageReceivedThreaded.remove(listener);
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(MechanicsTest, hermitCrabsComeOutOfTheirCaveAndWalk) {
    start("  R G B Y\n  G k R B\n  B Y G R\n",
          "element: cave = bv_crabCave, crabBlock=bv_crab2\nlegend: k = cave\n");
    move();
    ASSERT_EQ(count("bv_crab2"), 1);
    auto& places = session->grid()->globalCellPositionList();
    auto has = [](auto& place) { return place->block()->blockModel->view == "bv_crab2"; };
    // The check above guarantees that one is found, so the result can be used at once. The place
    // itself is kept, to see what lies there after the crab has walked on.
    auto before = *std::ranges::find_if(places, has);
    EXPECT_TRUE(before->block()->decoratedBlock()) << "it sits on a block";
    move();
    EXPECT_EQ(count("bv_crab2"), 1);
    EXPECT_TRUE(before->block() && before->block()->blockModel->isBasicColored()) << "which stays behind";
}

TEST_F(MechanicsTest, aPaintPoolTurnsYellowIntoPurpleAndBack) {
    // The pool belongs to the ground and lies under the yellow block in the middle. The block
    // stays in its place and changes colour with each of the two moves.
    start(plainRows + "  R G B Y R G B\n" + plainRows,
          "element: pool = honeycell, view=paintPool, lifeCount=-1\nlegend: p = pool\n"
          "ground:\n  . . . . . . .\n  . . . . . . .\n  . . . p . . .\n  . . . . . . .\n  . . . . . . .\n");
    ASSERT_EQ(view(3, 2), "yellowBlock");
    move();
    EXPECT_EQ(view(3, 2), "purpleBlock");
    move();
    EXPECT_EQ(view(3, 2), "yellowBlock");
}

TEST_F(MechanicsTest, aSpiderKnitsOneNetAfterAnother) {
    // The net is named both as what the weaver lays and as one of its triggers. Even so, each move
    // may add just one.
    start(plainRows + "  R G B s R G B\n" + plainRows,
          "element: weaver = plagueGeneratorCell, staticTriggerBlocks=bv_spider, "
          "dynamicTriggerBlocks=bv_webEmitter, "
          "plagueBlockStack=bv_webEmitter\nlegend: s = bv_spider, w = weaver\n"
          "ground:\n  . . . . . . .\n  . . . . . . .\n  . . . w . . .\n  . . . . . . .\n  . . . . . . .\n");
    move();
    EXPECT_EQ(count("bv_webEmitter"), 1);
    move();
    EXPECT_EQ(count("bv_webEmitter"), 2);
}

TEST_F(MechanicsTest, pandaWalksHomeWhereTheWayIsFree) {
    start(plainRows + "  G G R B R Y G\n  Y B G R G B Y\n", "tunnel: 4,1 7,1\ngoals: home\n");
    EXPECT_EQ(view(3, 0), "characterBlockView");
    // Three steps lead from column 3 to column 6.
    EXPECT_EQ(goal().remaining(), 3);
    hit(5, 0);
    settle();
    EXPECT_EQ(goal().remaining(), 3) << "something still lies before him";
    // Column 5 was cleared before, so this opens two places at once and he walks both. The block
    // in column 6 stops him one step from home.
    hit(4, 0);
    settle();
    EXPECT_EQ(view(5, 0), "characterBlockView");
    EXPECT_EQ(view(4, 0), "") << "nothing falls onto the way";
    hit(6, 0);
    settle();
    EXPECT_EQ(goal().remaining(), 0);
}

TEST_F(MechanicsTest, pandaStaysWhereHeIsWhenThePlayerLeavesDuringABlast) {
    start(plainRows + "  G G R B R Y G\n  Y B G R G B Y\n", "tunnel: 4,1 7,1\ngoals: home\n");
    std::string error;
    Action<std::string, std::string, Log::Level> onLog = [&](const std::string& text, const std::string&,
                                                             Log::Level level) {
        if (level == Log::Level::Error) error = text;
    };
    Log::received.add(onLog);
    // Goes on just until the block has vanished, so the session is destroyed in the middle of the
    // blast. What is still pending then must not log an error.
    hit(4, 0);
    while (at(4, 0).block()) engine.frames(1);
    destroyNow(session->node());
    Log::received.remove(onLog);
    EXPECT_EQ(error, "");
}

TEST_F(MechanicsTest, aHitCableGrowsAndLightsTheLampBesideIt) {
    // The cable starts at (4,2) and the lamp stands at (2,2). The ring laid at the start already
    // reaches (3,2), between the two, and a hit there carries the cable on to (3,3) and lights the
    // lamp.
    start(plainRows + "  R G l Y R G B\n" + plainRows,
          "legend: l = conductTargetBlockView, c = conductCellView\ngoals: conductTargetBlockView 1\n"
          "ground:\n  . . . . . . .\n  . . . . . . .\n  . . . . c . .\n  . . . . . . .\n  . . . . . . .\n");
    EXPECT_TRUE(at(3, 2).containsCell("conductCellView")) << "one ring before the first move";
    EXPECT_FALSE(at(3, 3).containsCell("conductCellView"));
    hit(3, 2);
    settle();
    EXPECT_TRUE(at(3, 3).containsCell("conductCellView"));
    EXPECT_EQ(goal().remaining(), 0);
}

TEST_F(MechanicsTest, theBlockUnderAChameleonChangesItsColourAfterEveryMove) {
    start(plainRows + "  R G v Y R G B\n" + plainRows,
          "element: chameleon = bv_vortex, availableBlocks=redBlock|greenBlock|blueBlock\n"
          "legend: v = chameleon + blueBlock\n");
    std::string before = "blueBlock";
    for (int i = 0; i < 3; ++i) {
        // Asked before the move, so the colour shown in advance can be compared with the one that
        // really comes.
        std::string next = at(2, 2).block().as<ColorShuffleBlock>()->next()->view; // as its tail tells
        move();
        ASSERT_EQ(view(2, 2), "bv_vortex");
        std::string now = at(2, 2).block()->decoratedBlock()->blockModel->view;
        EXPECT_NE(now, before);
        EXPECT_EQ(now, next);
        before = now;
    }
}

TEST_F(MechanicsTest, aWaterspoutJumpsAndItsPuddleDriesUpTwoMovesLater) {
    start(plainRows + "  R G t Y R G B\n" + plainRows, "legend: t = bv_tornado + blueBlock\n");
    move();
    EXPECT_EQ(count("bv_tornado"), 1);
    // Its view is read from the board instead of being written out here, and serves for the counts
    // below.
    std::string puddle = view(2, 2);
    EXPECT_NE(puddle, "bv_tornado");
    EXPECT_TRUE(at(2, 2).block()->decoratedBlock()) << "a puddle covers the block";
    move();
    EXPECT_EQ(count(puddle), 2);
    move();
    // The third move adds a puddle and takes the oldest away: 2 + 1 - 1 = 2.
    EXPECT_EQ(count(puddle), 2) << "the first has dried up";
    EXPECT_EQ(view(2, 2), "blueBlock");
}

TEST_F(MechanicsTest, thePostBoxSticksALetterOnABlockUntilItBreaks) {
    start(plainRows + "  R G g Y R G B\n" + plainRows, "legend: g = bv_gun\ngoals: bv_blackLabel 1\n");
    move();
    EXPECT_EQ(count("bv_blackLabel"), 1);
    // Stops as soon as the box is gone, so that further hits don't fall on whatever takes its
    // place. Five are the limit if it doesn't break.
    for (int i = 0; i < 5 && view(2, 2) == "bv_gun"; ++i) hit(2, 2), settle();
    ASSERT_EQ(count("bv_gun"), 0);
    int letters = count("bv_blackLabel");
    move();
    EXPECT_EQ(count("bv_blackLabel"), letters);
}

TEST_F(MechanicsTest, eachHitOnTheCoolerThrowsAnIceCube) {
    const std::string board = "  R G B Y R G\n  G a b R G B\n  B c d G B Y\n  Y B G B Y R\n",
                      legend = "element: two = damageableIceGeneratorBlockView, lifeCount=2\n"
                               "legend: a = damageableIceGeneratorTopLeft + two, b = "
                               "damageableIceGeneratorTopRight, c = damageableIceGeneratorBottomLeft, "
                               "d = damageableIceGeneratorBottomRight\n";
    start(board, legend);
    hit(1, 1);
    settle();
    EXPECT_EQ(count("iceBlock1"), 1);
    hit(2, 2);
    settle();
    EXPECT_EQ(count("damageableIceGeneratorTopRight"), 0) << "it is empty";

    start(board, legend);
    // With every place locked, the cubes of both hits have nowhere to go. They must be kept until
    // the locks are released, even though the cooler has used up its two lives.
    auto busy = lockAll(session->grid()->globalCellPositionList());
    for (int column : {1, 2}) hit(column, 2);
    busy.clear();
    settle();
    EXPECT_EQ(count("damageableIceGeneratorTopRight"), 0);
    EXPECT_EQ(count("iceBlock1"), 2) << "those that found no place were thrown later";

    start(board, legend);
    // The board is not left to settle here, because the cube has to be on its place before its
    // flight is over.
    hit(1, 1);
    auto& places = session->grid()->globalCellPositionList();
    auto ice = std::ranges::find_if(places, [](auto& place) { return place->containsBlock("iceBlock1"); });
    ASSERT_NE(ice, places.end()) << "it lies there before it is seen to land";
    // Remembers the block under the ice. It is looked at after the hit and must still exist, while
    // the ice must be gone.
    auto covered = (*ice)->block()->decoratedBlock();
    hit((*ice)->globalCol, (*ice)->globalRow);
    settle();
    EXPECT_TRUE(covered) << "the ice took the hit";
    EXPECT_EQ(count("iceBlock1"), 0);
}

TEST_F(MechanicsTest, aBubblingGeyserBurstsTheBlockOnItAfterTheMove) {
    start(plainRows + "  R G B Y R G B\n" + plainRows,
          "element: geyser = milk cell, view=geyser, lifeCount=-1\nlegend: g = geyser\n"
          "ground:\n  . . . . . . .\n  . . . . . . .\n  . . g . . . .\n  . . . . . . .\n  . . . . . . .\n");
    // Compares the block itself and not its view, since the one that falls in afterwards may have
    // the same colour.
    auto bursts = [this] {
        auto block = at(2, 2).block();
        move();
        return at(2, 2).block() != block;
    };
    EXPECT_FALSE(bursts()) << "it sleeps at first";
    hit(2, 2);
    settle();
    // Each new block on the geyser switches it over. The hit brings one and wakes it, its own
    // burst brings the next and puts it to sleep.
    EXPECT_TRUE(bursts()) << "the new block woke it up";
    EXPECT_FALSE(bursts()) << "and the next one put it to sleep";
}

TEST_F(MechanicsTest, aClamTakesOneHitAMoveAndAnOctopusThreeForEachQuarter) {
    auto board = [](const std::string& name) {
        return "legend: a = " + name + "TopLeft + " + name + "Main, b = " + name + "TopRight, c = " + name +
               "BottomLeft, d = " + name + "BottomRight\n";
    };
    std::string picture = "  R G B Y R G\n  G a b R G B\n  B c d G B Y\n  Y B G B Y R\n";
    // The player's own match hits it before his move counts, what that sets off comes later.
    for (int early : {0, 1, 2, 4}) {
        // Each round hits all four quarters, and early says how many of the hits come before the
        // move is finished; at 4 all of them do. As one hit a move counts, four moves are needed
        // however the hits are split.
        start(picture, board("bv_ePirate"));
        int moves = 0;
        for (; count("bv_ePirateTopRight") && moves < 20; ++moves) {
            int hits = 0;
            for (auto [column, row] : {std::pair{1, 1}, {2, 1}, {1, 2}, {2, 2}}) {
                if (hits++ == early) session->finishStep(UserIntervention::gridModification);
                hit(column, row);
                engine.frames(2);
            }
            if (early == 4) session->finishStep(UserIntervention::gridModification);
            settle();
        }
        EXPECT_EQ(moves, 4) << early;
    }

    start(picture, board("bv_octopus"));
    // Three hits finish a quarter, and the other two are lost. The remaining quarters then need
    // three each, and the octopus stays whole until the ninth of these.
    for (int i = 0; i < 5; ++i) hit(1, 1), settle();
    EXPECT_EQ(count("bv_octopusTopRight"), 1) << "that quarter takes no more";
    for (auto [column, row] : {std::pair{2, 1}, {1, 2}, {2, 2}})
        for (int i = 0; i < 3; ++i) {
            EXPECT_EQ(count("bv_octopusTopRight"), 1);
            hit(column, row), settle();
        }
    EXPECT_EQ(count("bv_octopusTopRight"), 0);
}

TEST_F(MechanicsTest, anOctopusCanBeHitWhereInkIsLeftThatNobodyWants) {
    start("  R i G i R G\n  G a b R G B\n  B c d G B Y\n  Y B G B Y R\n",
          "goals: bv_plague 1, bv_octopusMain 1\nlegend: i = bv_plague + blueBlock, a = bv_octopusTopLeft + "
          "bv_octopusMain, b = bv_octopusTopRight, c = bv_octopusBottomLeft, d = bv_octopusBottomRight\n");
    // This third piece is laid on the upper right quarter after the start and doesn't add to the
    // goal: hitting the two from the picture brings it to zero while this one still covers the
    // octopus.
    auto ink = S::di<BlockFactoryController>()->createBlock(at(1, 3).block()->blockModel);
    GridOperationsHelper::insertBlock(at(2, 2), ink);
    for (int column : {1, 3}) hit(column, 3), settle();
    ASSERT_EQ(goal(0).remaining(), 0);
    ASSERT_EQ(view(2, 2), "bv_plague");
    // This hit goes to the ink. The quarter below it can then be hit like the others.
    hit(2, 2), settle();
    for (auto [column, row] : {std::pair{1, 1}, {2, 1}, {1, 2}, {2, 2}})
        for (int i = 0; i < 3; ++i) hit(column, row), settle();
    EXPECT_EQ(goal(1).remaining(), 0);
    EXPECT_EQ(count("bv_octopusTopRight"), 0);
}

TEST_F(MechanicsTest, coralGrowsBackAfterEachMoveThatDoesNotHitIt) {
    start(plainRows + "  R G c Y R G B\n" + plainRows,
          "element: coral = turtleBlock, view=coral, lifeCount=3\nlegend: c = coral\n");
    auto branches = [this] { return at(2, 2).block()->lifeCount; };
    hit(2, 2);
    // A move with a hit before it lets nothing grow, so two of three branches are left. The next
    // one brings the third back.
    move();
    EXPECT_EQ(branches(), 2);
    move();
    EXPECT_EQ(branches(), 3);
    move();
    EXPECT_EQ(branches(), 3) << "never more than at first";
    hit(2, 2);
    // A boost doesn't count as a move: nothing grows, and the hit before it doesn't hold back the
    // growth after the next move.
    session->finishStep(UserIntervention::boostUsing);
    settle();
    EXPECT_EQ(branches(), 2);
    move();
    EXPECT_EQ(branches(), 3) << "that move didn't hit it";
}

TEST_F(MechanicsTest, aPaintPotThatWasKnockedOverKeepsColouringTheBlocksBesideIt) {
    start(plainRows + "  R G p Y R G B\n" + plainRows,
          "element: pot = bv_bucket, period=1, dropCount=1\nlegend: p = pot\n");
    // An upright pot colours nothing. Once it has been hit, each move adds one block without
    // another hit.
    move();
    EXPECT_EQ(count("cyanBlock"), 0);
    hit(2, 2);
    move();
    EXPECT_EQ(count("cyanBlock"), 1);
    move();
    EXPECT_EQ(count("cyanBlock"), 2);
}

TEST_F(MechanicsTest, anIcebergFreezesMoreGroundAfterEverySecondMove) {
    start(plainRows + "  R G b Y R G B\n" + plainRows,
          "element: iceberg = cell generator block, view=iceberg, lifeCount=-1\nlegend: b = iceberg\n"
          "goals: cell bv_ice1 1\n");
    auto frozen = [this] {
        return std::ranges::count_if(session->grid()->globalCellPositionList(),
                                     [](auto& place) { return place->containsCell("bv_ice1"); });
    };
    // The difference is what counts: four moves with ground laid after every second one make two
    // more.
    int before = int(frozen());
    for (int i = 0; i < 4; ++i) move();
    EXPECT_EQ(frozen(), before + 2);
}

TEST_F(MechanicsTest, anIcebergMayGoByTheClockAndLayGroundOnWater) {
    std::vector<LevelText::Problem> errors;
    auto level =
        LevelText::read("name: Test\nmoves: 9\ncolours: red green blue yellow\ngoals: cell bv_ice1 9\n"
                        "element: iceberg = cell generator block, view=iceberg, lifeCount=-1\n"
                        "legend: b = iceberg\nboard:\n  R G B\n  G Y R\n  B Y b\n",
                        errors);
    auto water = level->getCellPositionByCoordinates(0, 1);
    // Without cell and block the place is open water. It is emptied in the model before the start,
    // so the board is built with it.
    water->cellStack.clear();
    water->blockStack.clear();
    start(level);
    auto frozen = [this] {
        return std::ranges::count_if(session->grid()->globalCellPositionList(),
                                     [](auto& place) { return place->containsCell("bv_ice1"); });
    };
    auto factory = S::di<BlockFactoryController>();
    for (auto& one : factory->blockFactories)
        if (auto iceberg = one.block.as<CellGeneratorBlock>()) {
            // Changes the factory's own block, so icebergs created from now on lay ground every
            // two seconds and no longer by moves. The one from the picture exists already and
            // stays idle, since no move is made here.
            iceberg->stepTGeneration = 0;
            iceberg->timeTGeneration = 2;
            iceberg->isGenerationInEmptyCellPos = true;
            one.pool = nullptr; // of those that go by moves
        }
    auto place = [&] {
        auto iceberg = factory->createBlock(session->blockModelBank().getModelByView("iceberg"));
        BlockSetter{.removeOldBlocks = true}.setBlocks({iceberg}, at(1, 1));
        return iceberg;
    };

    auto first = place();
    engine.seconds(5);
    // Five seconds hold two periods of two, at 2 and at 4.
    EXPECT_EQ(frozen(), 2);
    session->pause();
    engine.seconds(5);
    EXPECT_EQ(frozen(), 2) << "the level stands still";
    session->resume();
    first->destroySelf();
    engine.seconds(5);
    EXPECT_EQ(frozen(), 2) << "it is gone";
    place();
    // Which place the ground goes to isn't fixed, so this waits up to 20 seconds until the former
    // water holds a block.
    for (int second = 0; second < 20 && !at(0, 1).block(); ++second) engine.seconds(1);
    EXPECT_TRUE(at(0, 1).block()) << "what is above the new ground falls onto it";
}

}
