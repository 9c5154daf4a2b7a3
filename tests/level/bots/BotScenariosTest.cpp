/*
 * Puts bots into a played session and checks which swap they choose, how a lost game is put off
 * and what is written down about a finished one. The start scenario goes with the bot that
 * computes swaps, the lose scenario hands out more moves, and the finish scenario adds a line to
 * the statistics. Those lines hold the level, whether it was won, the progress and the share of
 * moves spent.
 */
#include "core/files/FileUtils.h"
#include "core/files/FileWriter.h"
#include "level/bots/AutoShufflePlayerGridInputController.h"
#include "level/bots/BotFinishScenario.h"
#include "level/bots/BotLoseScenario.h"
#include "level/bots/BotStartScenario.h"
#include "level/bots/BotStatistics.h"
#include "tests/support/PlayedBoard.h"

namespace game {

struct BotScenarios : testing::Test {
    // Gives an empty text when the file can't be read, so a missing line shows up as a failed
    // comparison.
    static std::string statistics() {
        return FileWriter::read(FileUtils::getSandBoxPathToFile(BotStatistics::statisticsName)).value_or("");
    }

    PlayedBoard board;
    // Swapping (1,1) with (1,0) brings the red block down between two others and fills the lowest
    // row with three reds.
    const std::string picture = "  R G B Y\n  G B Y R\n  G R Y B\n  R Y R Y\n"; // red matches
};

// Three swaps match; one of them also breaks the box that the level wants gone.
TEST_F(BotScenarios, theEstimateServesTheGoals) {
    board.start("  G R B G Y G\n"
                "  B Y R Y B R\n"
                "  1 R Y R Y B\n"
                "  R B R B G R\n",
                "goals: bv_box1 1\n");
    auto bot = board.session->node()->add<AutoShufflePlayerGridInputController>();
    board.session->node()->add<BotStartScenario>();
    ASSERT_GT(board.session->availableShuffles().size(), 1u);
    auto chosen = bot->computeShuffle();
    ASSERT_TRUE(chosen);
    // The box is at the left edge, one row above the bottom.
    IntVector2 box{0, 1};
    // The places that the swap would hit, worked out without making it.
    auto hits = bot->processShuffle(*chosen);
    EXPECT_TRUE(std::ranges::any_of(hits, [&](auto& position) { return IntVector2(*position) == box; }));
}

// Two swaps match, one beside a box and one beside a gift that no goal asks for.
TEST_F(BotScenarios, theEstimateBreaksObstaclesRatherThanAnythingElse) {
    // The same board with box and gift exchanged, so that a bot which simply prefers one side
    // fails in one of the rounds.
    for (std::string ends : {"1g", "g1"}) {
        board.start("  Y P G Y G P Y P\n"
                    "  G Y G R B G Y G\n  " +
                        ends.substr(0, 1) + " R R P Y B B " + ends.substr(1) + "\n",
                    "goals: cyanBlock 9\nlegend: g = ruxa_gift1\n");
        auto bot = board.session->node()->add<AutoShufflePlayerGridInputController>();
        board.session->node()->add<BotStartScenario>();
        ASSERT_EQ(board.session->availableShuffles().size(), 2u);
        auto chosen = bot->computeShuffle();
        ASSERT_TRUE(chosen);
        // Both swaps are vertical, so the column tells them apart: 3 lowers the red block beside
        // the left end, 4 the blue one beside the right end.
        EXPECT_EQ(IntVector2(*chosen->sourceCellPosition).x, ends == "1g" ? 3 : 4);
    }
}

TEST_F(BotScenarios, movesNeverRunOut) {
    board.start(picture, "moves: 1\n");
    board.session->node()->add<BotLoseScenario>();
    board.swap({1, 1}, {1, 0});
    EXPECT_EQ(board.session->currentStep(), 1);
    // The one move is spent, and the scenario has filled up to five instead of letting the game
    // end.
    EXPECT_EQ(board.movesLeft(), 5);
    EXPECT_TRUE(board.session->isUserInterventionAwaiting());
}

TEST_F(BotScenarios, timeDoes) {
    board.start(picture, "seconds: 3\n");
    board.session->node()->add<BotLoseScenario>();
    board.session->node()->add<BotFinishScenario>();
    // Longer than the three seconds of the level; the lose scenario doesn't extend a clock.
    board.engine.seconds(5);
    EXPECT_EQ(board.session->currentGameResult(), GameResult::loss);
    EXPECT_EQ(statistics(), "1;False;0;0\n");
}

TEST_F(BotScenarios, eachGameIsALineAlsoOneThatBreaks) {
    board.start(picture, "moves: 4\ngoals: redBlock 3\n");
    auto finish = board.session->node()->add<BotFinishScenario>();
    // Raises the total to 4 + 4 = 8 moves, so the single swap below counts as 1/8 = 0.125.
    board.session->currentInGameResources().at(0)->modifyAmount(4); // bought
    board.swap({1, 1}, {1, 0});
    board.engine.seconds(20);
    EXPECT_EQ(board.session->currentGameResult(), GameResult::win);
    EXPECT_EQ(statistics(), "1;True;1;0.125\n") << "one of eight moves; the end show has spent the others";

    // A break is recorded at once as a second line, although the game already has its own.
    auto broken = finish->setLevelPassInfo("break");
    EXPECT_EQ(std::ranges::count(statistics(), '\n'), 2);
    // The same record is passed twice, so the log must list two broken games; their messages stand
    // under the title of the level.
    BotStatistics::draw({broken, broken});
    auto logs = FileWriter::read(FileUtils::getSandBoxPathToFile(BotStatistics::logsName)).value_or("");
    std::string level = broken.level->title();
    auto json = JSONNode::parse(logs);
    EXPECT_EQ(json["breakedLevels"].count(), 2);
    EXPECT_EQ(json[level][0]["errorMsg"].value(), "break");
}

}
