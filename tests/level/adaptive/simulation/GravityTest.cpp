#include "tests/support/Drawing.h"

#include <gtest/gtest.h>

namespace game::simulation {

TEST(Gravity, letsDucksOutThatFallToTheExit) {
    Play play({{20, 2}}, "20 1\n. 20");
    play.simulation.collapse(play.board);
    EXPECT_EQ(play.board.currentScore, 5000);
    EXPECT_EQ(play.board.winConditionProgresses[0], 0.5f);
    EXPECT_EQ(play.board.blockType[0][1], 20); // it had stood there before

    play.board.blockDecorator[0][1] = chainDamage;
    play.simulation.collapseDucks(play.board);
    EXPECT_EQ(play.board.blockType[0][1], 20);
    play.board.blockDecorator[0][1] = 0;
    play.simulation.collapseDucks(play.board);
    EXPECT_EQ(play.board.blockType[0][1], noBlock);
    EXPECT_EQ(play.board.winConditionProgresses[0], 1);
}

TEST(Gravity, letsBlocksFallThroughHolesIfTheLevelDoes) {
    for (bool isClosed : {false, true}) {
        Play play({}, "1\n#\n.", {false, isClosed});
        EXPECT_EQ(play.simulation.canCollapse(play.board), !isClosed);
        play.simulation.collapse(play.board);
        EXPECT_EQ(play.board.blockType[0][0], isClosed ? 0 : 1);
    }
}

// The block could fall from one cell to the other and back, and the feeding cells of the second column lead in a circle.
TEST(Gravity, comesToAnEndWhereOppositeGravitiesMeet) {
    Drawing drawing({}, "# 1\n. #");
    drawing.level->gravityFallDirections[1][1] = 0; // upside down: fed from below
    drawing.level->startPositions = {{0, 0}, {1, 1}};
    engine::Random random;
    Simulation simulation(drawing.level, random);
    simulation.collapse(drawing.board);
    EXPECT_TRUE(drawing.board.haveBlock(1));
}

// Below a wall, two cells that nothing falls into: the sides take turns. What a generator will fill stays free.
TEST(Gravity, slidesOnlyWhereNothingElseWillCome) {
    Play play({}, "1 9 2 .\n3 . 4 5\n6 . 7 6");
    play.simulation.collapse(play.board);
    EXPECT_EQ(play.board.blockType[0][1], 4);
    EXPECT_EQ(play.board.blockType[1][1], 1);
    EXPECT_EQ(play.board.blockType[2][3], noBlock);
}

TEST(Gravity, stopsAtWallsAndGoesThroughTeleports) {
    for (bool hasWall : {false, true}) {
        Drawing drawing({}, "1 #\n. #\n# .");
        drawing.level->teleports = {
            {{0, 1}, {1, 0}}}; // from the lower end of the first column into the second
        if (hasWall) {
            drawing.level->cellBlockedDirections[2][0] = 1 << directionUp;
            drawing.level->cellBlockedDirections[1][0] = 1 << directionDown;
        }
        engine::Random random;
        Simulation simulation(drawing.level, random);
        simulation.collapse(drawing.board);
        EXPECT_EQ(hasWall ? drawing.board.blockType[2][0] : drawing.board.blockType[0][1], 1);
    }
}

TEST(Gravity, knowsWhatIsStillToCome) {
    Play full({}, "1 2\n3 4"), settled({}, ". 2\n3 4"), hanging({}, "1 2\n. 4");
    EXPECT_FALSE(full.simulation.canCollapseOrGenerate(full.board));
    EXPECT_FALSE(settled.simulation.canCollapse(settled.board));
    EXPECT_TRUE(settled.simulation.canGenerate(settled.board));
    EXPECT_TRUE(hanging.simulation.canCollapse(hanging.board));
    EXPECT_FALSE(hanging.simulation.canGenerate(hanging.board));
    EXPECT_FALSE(hanging.simulation.canBeGeneratedOrCollapsedInto(hanging.board, 0, 0));
    EXPECT_TRUE(settled.simulation.canBeGeneratedOrCollapsedInto(settled.board, 1, 0));
}

}
