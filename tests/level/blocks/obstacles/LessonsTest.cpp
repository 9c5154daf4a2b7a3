// What the levels teach about each obstacle is true: after a match of three and after one of four, whose hits come later
// than the end of the move.
#include "engine/base/Random.h"
#include "level/goals/InGameResource.h"
#include "tests/support/PlayedBoard.h"

#include <gtest/gtest.h>

namespace game {

namespace {

// With one sign of the test's own, the letter x, beside three or four red blocks that a swap brings together.
class LessonsTest : public testing::TestWithParam<bool>, public PlayedBoard {
protected:
    // The sign x lands at (1, 1), with row 0 at the bottom. The row holding it reads G x R B R R G
    // if the parameter is true and G x R B R Y G if not, so one swap at column 3 lines up four
    // reds or three right beside x.
    void start(const std::string& legend, const std::string& more = "") {
        std::string beside = GetParam() ? "  G x R B R R G\n" : "  G x R B R Y G\n";
        PlayedBoard::start(plainRows + beside + "  Y B G R G B Y\n", "legend: " + legend + "\n" + more);
        // A legend handed in may redefine R, as the hourglass test does, so the block to be
        // swapped in is checked to be red still.
        ASSERT_EQ(at(3, 0).block()->linkBit(), LinkBit::red);
    }
    void matchRed() { swap({3, 0}, {3, 1}); }
    int lives() { return at(1, 1).block()->lifeCount; }
};

}

INSTANTIATE_TEST_SUITE_P(MatchOf, LessonsTest, testing::Bool(),
                         [](auto& info) { return info.param ? "four" : "three"; });

TEST_P(LessonsTest, aBuoyLosesARingToItsOwnColour) {
    start("x = red_box_2");
    matchRed();
    EXPECT_EQ(lives(), 1);
    start("x = blue_box_2");
    matchRed();
    EXPECT_EQ(lives(), 2);
}

TEST_P(LessonsTest, aLanternTakesTheFirstColourAndFliesWithTheSecond) {
    start("x = lanternBlockView");
    hit(1, 1);
    settle();
    EXPECT_EQ(lives(), 2) << "no blast lights it";
    matchRed();
    ASSERT_EQ(lives(), 1);
    EXPECT_EQ(at(1, 1).block()->isDamageOnNearBurstLinkBit, LinkBit::red);
    // New boards open with a lantern that already has its colour: a blue one keeps its 1 life
    // beside reds, a red one goes.
    start("x = lanternBlockBlueView");
    matchRed();
    EXPECT_EQ(lives(), 1);
    start("x = lanternBlockRedView");
    matchRed();
    EXPECT_EQ(count("lanternBlockRedView"), 0);
}

TEST_P(LessonsTest, anHourglassGivesItsMovesToWhoeverMatchesItsBlock) {
    start("x = greenBlock, R = movesChangeBlockView + redBlock", "moves: 1\n");
    matchRed();
    // The swap uses up the only move, so what is left is all won: 1 - 1 + 3 = 3, or 4 for a match
    // of four.
    EXPECT_EQ(movesLeft(), GetParam() ? 4 : 3) << "one for each";
    EXPECT_EQ(session->currentGameResult(), GameResult::unknown)
        << "the last move isn't judged before they have landed";
}

TEST_P(LessonsTest, aJellyfishLetsGoWithoutArms) {
    start("x = jelly2 + blueBlock", "element: jelly2 = jellyBlockView, lifeCount=2\n");
    matchRed();
    EXPECT_EQ(view(1, 1), "jellyBlockView");
    EXPECT_EQ(lives(), 1);
    // Both hits strike the neighbour before the board settles. The jellyfish has one life left and
    // goes, and the blue block under it must outlast the second hit.
    for (int i = 0; i < 2; ++i) hit(2, 1); // one blast
    settle();
    EXPECT_EQ(view(1, 1), "blueBlock");
}

TEST_P(LessonsTest, whatBurstsWithMudDoesNotCount) {
    start("x = greenBlock");
    matchRed();
    EXPECT_EQ(goal().currentValue(), GetParam() ? 4 : 3);
    // Each B is now a red block under mud. The swap puts one at (3, 0), right below the matched
    // row, and the goal stays at 0 where it reached 3 or 4 before.
    start("x = greenBlock, B = dirtyBlockView + redBlock");
    matchRed();
    EXPECT_EQ(goal().currentValue(), 0);
}

TEST_P(LessonsTest, aBlastWashesMudOff) {
    start("x = dirtyBlockView + blueBlock");
    hit(1, 1);
    settle();
    EXPECT_EQ(view(1, 1), "blueBlock");
}

TEST_P(LessonsTest, inkSpreadsUnlessSomeIsBurst) {
    start("x = bv_plague + blueBlock");
    matchRed();
    EXPECT_EQ(count("bv_plague"), 0);
    start("x = greenBlock, P = bv_plague + blueBlock", "");
    start("x = greenBlock, Y = bv_plague + yellowBlock");
    int before = count("bv_plague");
    move();
    EXPECT_EQ(count("bv_plague"), before + 1);
}

TEST_P(LessonsTest, sandPassesItsLastHitOnToTheAmber) {
    start("x = sand2 + emeraldBlockView",
          "element: sand2 = earthBlockView, lifeCount=2\ngoals: emeraldBlockView 1\n");
    matchRed();
    EXPECT_EQ(lives(), 1);
    EXPECT_EQ(goal().currentValue(), 0);
    // The sand has one life left. This hit ends it and reaches the amber in the same go.
    hit(1, 1);
    settle();
    EXPECT_EQ(goal().currentValue(), 1);
}

TEST_P(LessonsTest, aRockIsCrackedByBlastsAndBrokenFromBeside) {
    start("x = rockBlockView3");
    matchRed();
    EXPECT_EQ(lives(), 2);
    start("x = rockBlockView3");
    // A hit on the rock itself takes two of its three lives, a match beside it one. The rock still
    // stands afterwards, so the reds haven't moved and the same swap works again.
    hit(1, 1);
    settle();
    EXPECT_EQ(lives(), 1);
    matchRed();
    EXPECT_EQ(count("rockBlockView3"), 0);
}

TEST_P(LessonsTest, aCageSetsItsBirdFree) {
    start("x = ruxa_prison3 + ruxa_animal2", "goals: ruxa_animal2 1\n");
    matchRed();
    EXPECT_EQ(goal().currentValue(), 1);
}

TEST_P(LessonsTest, bootsFallIntoTheNets) {
    // The net line counts from one: columns 1 to 7 of row 1 are (0, 0) to (6, 0). The boot at (1,
    // 1) drops in once the block below it is gone.
    start("x = bv_thing1", "net: 1-7,1 bv_thing1\ngoals: bv_thing1 1\n");
    EXPECT_EQ(goal().currentValue(), 0);
    hit(1, 0);
    settle();
    EXPECT_EQ(goal().currentValue(), 1);
}

TEST_P(LessonsTest, aJarLetsOneFireflyOutForEachBurst) {
    start("x = jar", "element: jar = fireflyJar, lifeCount=2\ngoals: fireflyBlockView 2\n");
    matchRed();
    EXPECT_EQ(goal().currentValue(), 1);
    EXPECT_EQ(lives(), 1);
    hit(1, 1);
    settle();
    EXPECT_EQ(goal().currentValue(), 2) << "the last one comes out as it breaks";
}

TEST_P(LessonsTest, vinesGrowUnlessOneIsTorn) {
    // The vine lies in the third of four rows, at (3, 1), where the swap brings a red, so the
    // match tears it.
    const std::string ground =
        "ground:\n  . . . . . . .\n  . . . . . . .\n  . . . v . . .\n  . . . . . . .\n";
    start("x = greenBlock, v = ivyCellView", ground + "goals: cell ivyCellView 1\n");
    matchRed();
    EXPECT_EQ(goal().currentValue(), 1);
    EXPECT_EQ(goal().requiredValue(), 1);
    start("x = greenBlock, v = ivyCellView", ground + "goals: cell ivyCellView 1\n");
    move();
    move();
    EXPECT_GT(goal().requiredValue(), 1) << "all of them must go";
}

}
