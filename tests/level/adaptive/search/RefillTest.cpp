/*
 * Checks how new blocks are drawn, how whole boards are filled with them, and how the chooser
 * picks among such boards by the goals and their bands. Refill adds generators and a random source
 * to a drawn board and makes choosers from them. Chance is handled with fixed seeds or with many
 * draws and wide margins. The rows are drawn from the top, but row 0 is the bottom one.
 */
#include "level/adaptive/search/NextStateChooser.h"
#include "tests/support/Drawing.h"

#include <gtest/gtest.h>

namespace game::simulation {

namespace {

// Five colours come, each as often as the others. Generators stand in the top row.
struct Refill : Drawing {
    GeneratorMap generators;
    engine::Random random;

    Refill(std::vector<Goal> goals, std::string_view rows) : Drawing(std::move(goals), rows) {
        // All columns share this one generator. Each colour has the weight 1, so each makes up a
        // fifth of what comes.
        auto five = std::make_shared<SimpleGenerator>(std::vector<SimpleGenerator::Block>{
            {1, 1, -1, 1}, {2, 1, -1, 2}, {3, 1, -1, 3}, {4, 1, -1, 4}, {5, 1, -1, 5}});
        for (int j = 0; j < numCols; ++j)
            for (int i = numRows - 1; i >= 0; --i) {
                // Goes down from the top, so the generator lands in the highest cell that isn't a
                // hole. A column of holes gets none.
                if (level->cellType[i][j] == hole) continue;
                level->generators.add(i * numCols + j);
                generators[i][j] = five;
                break;
            }
    }

    // Takes the board tables and the random source as they are now, so a test seeds the source
    // before it asks for a chooser.
    NextStateChooser chooser(bool simpleMode) {
        return {level, generators, AdaptivityVersionModel(4), simpleMode, {true, false}, random};
    }
};

}

TEST(SimpleGenerator, keepsToItsChancesAndLimits) {
    engine::Random random;
    CellTable<uint8_t> board;
    board[0][0] = 2;
    // A block is given by its code, its weight and how many may be on the board. The weights 3, 6
    // and 1 make 10, so of 10,000 draws about 3000 and 6000 are expected. The decorator comes with
    // a quarter of them, about 2500. One 2 on the board is still below its limit of two.
    SimpleGenerator generator({{1, 3}, {2, 6, 2}, {3, 1}}, {{chainDamage, 0.25f, 17}});
    std::map<int, int> drops;
    for (int i = 0; i < 10000; ++i) {
        auto drop = generator.generateBlock(board, random);
        ++drops[drop.code];
        // Codes and decorators share one map, which works because 17 isn't the code of any block
        // here.
        drops[drop.decorator] += drop.decorator > 0;
    }
    EXPECT_NEAR(drops[1], 3000, 200);
    EXPECT_NEAR(drops[2], 6000, 200);
    EXPECT_NEAR(drops[17], 2500, 200);

    board[0][1] = 2; // as many as may be there
    for (int i = 0; i < 100; ++i) EXPECT_NE(generator.generateBlock(board, random).code, 2);
    board[0][1] = 0; // one board has no say in the next
    drops.clear();
    // With 2 as the last argument, that block becomes rare: by its weight alone it would come
    // about 600 times in 1000.
    for (int i = 0; i < 1000; ++i) ++drops[generator.generateBlock(board, random, 2).code];
    EXPECT_LT(drops[2], 30);

    // A limit gives way when nothing else could come, so the 4 still drops although none may be
    // there. A weight of 0 doesn't give way, and no block comes.
    SimpleGenerator full({{4, 1, 0}}), nothing({{1, 0}});
    EXPECT_EQ(full.generateBlock(board, random).code, 4);
    EXPECT_EQ(nothing.generateBlock(board, random).code, noBlock);
}

TEST(GameStateGenerator, tellsWhatEachGeneratorHasToDropForItsBoard) {
    // The hole in the top row puts the generator of the middle column one row lower, at row 2,
    // where the 9 already stands.
    Refill refill({{1, 9}}, ". # .\n"
                            ". 9 8\n"
                            ". 5 .\n"
                            "4 . .");
    auto chooser = refill.chooser(true);
    auto boards = chooser.generateRandomGameStatesWithHistory(refill.board, 20);
    ASSERT_EQ(boards.size(), 20u);
    for (auto& [board, queues] : boards) {
        EXPECT_FALSE(chooser.simulation().canCollapseOrGenerate(board))
            << chooser.simulation().toString(board);
        EXPECT_EQ(board.blockType[0][0], 4);
        // Seven cells are empty at first. Blocks that fall only move the gaps, so filling the
        // board takes seven new blocks, whichever generators they come from.
        EXPECT_EQ(queues.getAmount(3, 0) + queues.getAmount(3, 2) + queues.getAmount(2, 1), 7);
        EXPECT_EQ(board.blockType[0][1], 5); // it fell, and the wall keeps all else out but what slides
    }
}

// The goal is to collect reds. Where it should be reached soon more of them come, and they lie better, up to its end.
TEST(NextStateChooser, choosesWhatBringsTheGoalsIntoTheWantedBand) {
    for (float progress : {0.f, 0.9f}) {
        std::map<float, int> reds;
        for (float band : {-1.f, 1.f})
            for (int i = 0; i < 20; ++i) {
                // Ten cells are empty, two in each column, so the 20 games of a band bring 200 new
                // blocks.
                Refill refill({{1, 30}}, ". . . . .\n. . . . .\n2 1 4 5 2\n3 2 5 1 3");
                // Both bands use the same seeds, so the difference in reds comes from the band and
                // not from luck.
                refill.random = engine::Random(uint64_t(i + 1));
                refill.board.winConditionProgresses = {progress};
                // A band of -1 lies below any progress, so the goal is to be held back; a band of
                // 1 wants it done.
                refill.board.winConditionMinTargteProgress =
                    refill.board.winConditionMaxTargteProgress = {band};
                auto choice = refill.chooser(true).getTheBestGameState(refill.board);
                ASSERT_TRUE(choice);
                for (int j = 0; j < 5; ++j) {
                    auto blocks = choice->queues.getGeneratedBlocks(3, j); // 1: red
                    EXPECT_EQ(blocks.size(), 2u);
                    reds[band] += int(std::ranges::count(blocks, 1));
                }
            }
        // Of 200 blocks 40 would be red by chance.
        EXPECT_GT(reds[1], 45) << progress;
        EXPECT_LT(reds[-1], 35) << progress;
    }
}

// What is left to do decides, not what is nearly done.
TEST(NextStateChooser, helpsTheGoalThatIsFarthestBehind) {
    int reds = 0, greens = 0;
    for (int i = 0; i < 20; ++i) {
        Refill refill({{1, 30}, {2, 30}}, ". . . . .\n. . . . .\n3 1 4 5 2\n3 2 5 1 3");
        refill.random = engine::Random(uint64_t(i + 1));
        // Both goals should be at 1, so red lacks 0.8 and green only 0.1. Both colours are equally
        // likely, so a clear lead for red shows that the gap decides.
        refill.board.winConditionProgresses = {0.2f, 0.9f};
        refill.board.winConditionMinTargteProgress = refill.board.winConditionMaxTargteProgress = {1, 1};
        auto choice = refill.chooser(true).getTheBestGameState(refill.board);
        ASSERT_TRUE(choice);
        for (int j = 0; j < 5; ++j) {
            auto blocks = choice->queues.getGeneratedBlocks(3, j);
            reds += int(std::ranges::count(blocks, 1));
            greens += int(std::ranges::count(blocks, 2));
        }
    }
    EXPECT_GT(reds, greens + 10);
}

// They bring moves, and so every goal farther.
TEST(NextSwaps, valueHourglassesWithinReach) {
    Play play({{4, 10}}, "1 1 2 3\n2 3 1 5");
    float without = NextSwaps().gains(play.simulation, play.board)[0];
    play.board.blockDecorator[0][0] = hourglassDecorator; // no swap takes this one
    EXPECT_EQ(NextSwaps().gains(play.simulation, play.board)[0], without);
    // This 1 swapped with the 2 above it completes 1 1 1 in the upper row, so its hourglass goes
    // with the match. The goal asks for colour 4, which isn't on the board, so the gain comes from
    // the hourglass.
    play.board.blockDecorator[0][2] = hourglassDecorator;
    EXPECT_GT(NextSwaps().gains(play.simulation, play.board)[0], without);
}

TEST(NextStateChooser, findsTheSwapThatTakesThePlayerFarthest) {
    Refill refill({{1, 10}}, "2 1 3 4\n1 3 1 2\n3 4 2 3\n4 2 3 2");
    refill.board.winConditionMaxTargteProgress = {0};
    auto chooser = refill.chooser(false);
    auto choice = chooser.getTheBestGameState(refill.board, true);
    ASSERT_TRUE(choice && choice->move);
    // Row and column of both cells. Swapping the 1 in the top row with the 3 below it makes 1 1 1
    // in row 2, three of the ten reds that the goal wants.
    EXPECT_EQ(*choice->move, (Move{3, 1, 2, 1}));
    EXPECT_FALSE(chooser.moves().empty());
}

TEST(NextStateChooser, stopsWhenItIsTold) {
    Refill refill({{1, 30}}, ". .\n. .\n2 3");
    std::stop_source stop;
    // Asked to stop before the chooser is even made, so it must give no choice at all, not a poor
    // one, and must not count a single state.
    stop.request_stop();
    NextStateChooser chooser(refill.level, refill.generators, AdaptivityVersionModel(4), true, {true, false},
                             refill.random, stop.get_token());
    EXPECT_FALSE(chooser.getTheBestGameState(refill.board));
    EXPECT_EQ(chooser.totalStatesConsidered(), 0);
}

}
