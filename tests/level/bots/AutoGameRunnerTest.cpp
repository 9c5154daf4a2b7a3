/*
 * Lets the runner play whole games on a simulated copy of a real board and checks how they are
 * counted: as won, lost or broken. The board is started first, then its generators and its state
 * are turned into what the runner needs.
 */
#include "level/bots/AutoGameRunner.h"

#include "level/adaptive/search/GameStateFactory.h"
#include "level/adaptive/search/SimpleGeneratorMapFactory.h"
#include "tests/support/PlayedBoard.h"

namespace game {

struct AutoGames : testing::Test {
    // The session must be running before the generators and the state are taken from it, so the
    // board is started here, afresh for each call.
    AutoGameRunner runner(const std::string& goals, int moves) {
        board.start("  R G B Y R G\n  G B Y R G B\n  B Y R G B Y\n  R G B Y R G\n  R R G R B Y\n", goals);
        auto generators = SimpleGeneratorMapFactory(*board.session).createSimpleGeneratorMap();
        return {generators, {}, *GameStateFactory(board.session).createGameState(), moves};
    }
    const AdaptivityVersionModel version{AdaptivityVersionModel::penaltyOnKarmaOn};
    PlayedBoard board;
};

TEST_F(AutoGames, endWithTheLastGoal) {
    auto run = runner("goals: redBlock 3\n", 30).runPasses(5, 0, false, version);
    EXPECT_EQ(run.winPasses(), 5);
    EXPECT_LT(run.averageMovesOnWinPasses(), 5);
}

TEST_F(AutoGames, orWithTheLastMove) {
    auto run = runner("goals: redBlock 999\n", 4).runPasses(3, 1, true, version);
    EXPECT_EQ(run.losePasses(), 3) << (run.errors().empty() ? "" : run.errors()[0]);
    // The goal is out of reach, so the game ends when its four moves are spent.
    EXPECT_EQ(run.passStatistics[0].moves, 4);
}

// Generators that give nothing keep the board waiting for ever.
TEST_F(AutoGames, anEndlessRefillIsAnErrorOfThatGame) {
    // The runner is thrown away; the call is there to start the board, whose places are read
    // afterwards.
    auto& positions = (runner("goals: redBlock 999\n", 4), board.session->grid()->globalCellPositionList());
    simulation::GeneratorMap silent;
    // Keyed by row first, then by column, both local to the sector. Each place with a generator
    // gets one with an empty list.
    for (auto& position : positions)
        if (position->generator)
            silent[position->currentSectorLocalRow][position->currentSectorLocalCol] =
                std::make_shared<simulation::SimpleGenerator>(
                    std::vector<simulation::SimpleGenerator::Block>());
    AutoGameRunner broken(silent, {}, *GameStateFactory(board.session).createGameState(), 4);
    auto run = broken.runPasses(2, 1, false, version);
    // A broken game ends with an error and still counts as played, so the second one is tried as
    // well.
    EXPECT_EQ(run.errorPasses(), 2);
    EXPECT_EQ(run.totalPasses, 2);
}

}
