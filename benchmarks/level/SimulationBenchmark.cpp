#include "level/adaptive/simulation/Simulation.h"

#include <benchmark/benchmark.h>

namespace game::simulation {

namespace {

// A level like many in the game: 9 x 9 cells, five colours, ice in the middle, boxes and chains at the edges, ducks on
// their way down; goals for a colour, ice and ducks.
struct Level {
    std::shared_ptr<LevelTables> tables = std::make_shared<LevelTables>();
    engine::Random random;

    Level() {
        tables->winConditions = {3, ICE_CONDITION_BASE + 1, DUCK_BLOCK_MIN};
        tables->winConditionDenominator = {40, 12, 3};
        for (int j = 0; j < 9; ++j) {
            tables->startPositions.push_back({j, 0});
            for (int i = 0; i < NUM_ROWS; ++i) {
                tables->cellType[i][j] = NON_HOLE;
                tables->gravityFallDirections[i][j] = 2;
            }
        }
    }

    GameState board() {
        GameState board;
        board.winConditionProgresses = board.winConditionMinTargteProgress = ConditionValues(3, 0.2f);
        board.winConditionMaxTargteProgress = ConditionValues(3, 0.4f);
        for (int i = 0; i < NUM_ROWS; ++i)
            for (int j = 0; j < 9; ++j) {
                bool isEdge = j == 0 || j == 8, isMiddle = j >= 3 && j <= 5 && i >= 2 && i <= 5;
                if (isEdge && i < 3) board.blockDecorator[i][j] = i == 0 ? 2 * BOX_DAMAGE : CHAIN_DAMAGE;
                if (isMiddle) board.cellDecorator[i][j] = 2 << ICE_BEGIN_BASE | 2;
            }
        refill(board);
        board.blockType[6][2] = board.blockType[7][4] = board.blockType[5][7] = DUCK_BLOCK_MIN;
        return board;
    }

    void refill(GameState& board) {
        for (int i = 0; i < NUM_ROWS; ++i)
            for (int j = 0; j < 9; ++j)
                if (board.blockType[i][j] == NO_BLOCK) board.blockType[i][j] = random.range(1, 6);
    }
};

// Settled boards, each with a move that can be made on it.
std::vector<GameState> boardsWithMoves(Level& level, Simulation& simulation) {
    std::vector<GameState> boards;
    while (boards.size() < 256) {
        GameState board = level.board();
        while (simulation.CanCollapseOrGenerate(board) || boards.empty()) break;
        for (GameState before; !(before == board);) {
            before = board;
            simulation.Blow(board);
            simulation.Collapse(board);
            level.refill(board);
        }
        auto moves = simulation.GeneratePlayerMoves(board, false);
        if (moves.empty()) continue;
        Move move = moves[level.random.range(0, static_cast<int>(moves.size()))].GetLastMove();
        board.StoreLastMove(move.r1, move.c1, move.r2, move.c2);
        boards.push_back(board);
    }
    return boards;
}

}

static void wholeMove(benchmark::State& state) {
    Level level;
    Simulation simulation(level.tables, level.random);
    auto boards = boardsWithMoves(level, simulation);
    size_t n = 0;
    for (auto _ : state) {
        GameState board = boards[n++ % boards.size()];
        board.SwapElements(board.moveI1, board.moveJ1, board.moveI2, board.moveJ2);
        simulation.Blow(board);
        simulation.Collapse(board);
        level.refill(board);
        simulation.ProcessMovingElements(board);
        benchmark::DoNotOptimize(simulation.GetTotalEstimate(board));
    }
    state.SetItemsProcessed(state.iterations());
}
BENCHMARK(wholeMove);

static void step(benchmark::State& state, auto act) {
    Level level;
    Simulation simulation(level.tables, level.random);
    auto boards = boardsWithMoves(level, simulation);
    for (GameState& board : boards)
        board.SwapElements(board.moveI1, board.moveJ1, board.moveI2, board.moveJ2);
    size_t n = 0;
    for (auto _ : state) {
        GameState board = boards[n++ % boards.size()];
        act(simulation, level, board);
        benchmark::DoNotOptimize(board);
    }
}
BENCHMARK_CAPTURE(step, copy, [](Simulation&, Level&, GameState&) {});
BENCHMARK_CAPTURE(step, Blow, [](Simulation& s, Level&, GameState& b) { s.Blow(b); });
BENCHMARK_CAPTURE(step, BlowCollapse, [](Simulation& s, Level&, GameState& b) { s.Blow(b), s.Collapse(b); });
BENCHMARK_CAPTURE(step, refill, [](Simulation&, Level& l, GameState& b) { l.refill(b); });
BENCHMARK_CAPTURE(step, rules, [](Simulation& s, Level&, GameState& b) { s.ProcessMovingElements(b); });
BENCHMARK_CAPTURE(step, estimate, [](Simulation& s, Level&, GameState& b) {
    b.estimate.reset();
    benchmark::DoNotOptimize(s.GetTotalEstimate(b));
});
BENCHMARK_CAPTURE(step, HaveMoves,
                  [](Simulation& s, Level&, GameState& b) { benchmark::DoNotOptimize(s.HaveMoves(b)); });
BENCHMARK_CAPTURE(step, HaveTargets,
                  [](Simulation& s, Level&, GameState& b) { benchmark::DoNotOptimize(s.HaveTargets(b)); });
BENCHMARK_CAPTURE(step, GeneratePlayerMoves, [](Simulation& s, Level&, GameState& b) {
    benchmark::DoNotOptimize(s.GeneratePlayerMoves(b, false));
});
BENCHMARK_CAPTURE(step, GeneratePlayerMovesBonus, [](Simulation& s, Level&, GameState& b) {
    benchmark::DoNotOptimize(s.GeneratePlayerMoves(b, true));
});

}
