/*
 * Times the board simulation by itself, without an engine: a whole move, a copy of the state, and
 * the listing of possible moves. A helper prepares 256 settled boards beforehand, each with a
 * legal move stored in it, and hands them out in turn. The benchmarks therefore see varied
 * positions, while the cost of making them stays outside the timed loop.
 */
#include "level/adaptive/simulation/Simulation.h"

#include <benchmark/benchmark.h>

namespace game::simulation {

namespace {

// A level like many in the game: 9 x 9 cells and five colours, boxes and chains at the edges, ice in the middle, ducks on
// their way down, and a goal of each kind.
class Level {
public:
    Level() : simulation(tables(), random) {
        while (boards.size() < 256) {
            GameState board = settledBoard();
            auto moves = simulation.generatePlayerMoves(board, false);
            // A board without a move is dropped and another one made, so the loop may run more
            // than 256 times.
            if (moves.empty()) continue;
            // The upper bound is exclusive, which makes the result a valid index. In the same way
            // range(1, 6) in refill gives the colours 1 to 5.
            Move move = moves[random.range(0, static_cast<int>(moves.size()))].getLastMove();
            board.storeLastMove(move.r1, move.c1, move.r2, move.c2);
            boards.push_back(board);
        }
    }

    // Starts over after the last board. The reference is to the stored board, so a caller that
    // changes it must work on a copy.
    const GameState& nextBoard() { return boards[next_++ % boards.size()]; }

    void refill(GameState& board) {
        for (int i = 0; i < numRows; ++i)
            for (int j = 0; j < 9; ++j)
                if (board.blockType[i][j] == noBlock) board.blockType[i][j] = random.range(1, 6);
    }

    // Must stand before the simulation, whose constructor receives it.
    engine::Random random;
    Simulation simulation;
    std::vector<GameState> boards; // settled, each with a move that can be made on it

private:
    static std::shared_ptr<LevelTables> tables() {
        auto tables = std::make_shared<LevelTables>();
        tables->winConditions = {3, iceConditionBase + 1, duckConditionMin};
        tables->winConditionDenominator = {40, 12, 3};
        for (int j = 0; j < 9; ++j) {
            tables->startPositions.push_back({j, 0});
            for (int i = 0; i < numRows; ++i) {
                tables->cellType[i][j] = nonHole;
                tables->gravityFallDirections[i][j] = 2;
            }
        }
        return tables;
    }

    GameState settledBoard() {
        GameState board;
        // Progress starts at the lower target, 0.2, and the upper one is 0.4, for each of the
        // three goals.
        board.winConditionProgresses = board.winConditionMinTargteProgress = ConditionValues(3, 0.2f);
        board.winConditionMaxTargteProgress = ConditionValues(3, 0.4f);
        for (int i : {0, 1, 2})
            for (int j : {0, 8}) board.blockDecorator[i][j] = i == 0 ? 2 * boxDamage : chainDamage;
        // Four rows of three cells give twelve with ice, the same number as the second goal's
        // denominator. The shift binds tighter than the bitwise or.
        for (int i : {2, 3, 4, 5})
            for (int j : {3, 4, 5}) board.cellDecorator[i][j] = 2 << iceBeginBase | 2;
        // Three ducks, to match the third goal's denominator.
        board.blockType[6][2] = board.blockType[7][4] = board.blockType[5][7] = duckBlockMin;
        // Fills the gaps, then blows and collapses until a full board comes through unchanged.
        // What is left has no gaps and no matches waiting, so a later blow is due to the swap.
        for (GameState before; !(before == board);) {
            refill(board);
            before = board;
            simulation.blow(board);
            simulation.collapse(board);
        }
        return board;
    }

    size_t next_ = 0;
};

}

// Swap, matches, gravity, refill, the rules of each move, and the estimate of what came out.
static void simulatedMove(benchmark::State& state) {
    Level level;
    Simulation& simulation = level.simulation;
    for (auto _ : state) {
        // A copy, because the move changes the board and the stored one comes round again.
        GameState board = level.nextBoard();
        board.swapElements(board.moveI1, board.moveJ1, board.moveI2, board.moveJ2);
        simulation.blow(board);
        simulation.collapse(board);
        // Follows the collapse, so that new blocks fill only the cells still empty after the fall.
        level.refill(board);
        simulation.processMovingElements(board);
        benchmark::DoNotOptimize(simulation.getTotalEstimate(board));
    }
    state.SetItemsProcessed(state.iterations());
}
BENCHMARK(simulatedMove);

static void simulatedBoardCopy(benchmark::State& state) {
    Level level;
    for (auto _ : state) {
        GameState board = level.nextBoard().clone();
        benchmark::DoNotOptimize(board);
    }
}
BENCHMARK(simulatedBoardCopy);

static void allPlayerMoves(benchmark::State& state) {
    Level level;
    for (auto _ : state)
        benchmark::DoNotOptimize(level.simulation.generatePlayerMoves(level.nextBoard(), true));
}
BENCHMARK(allPlayerMoves);

}
