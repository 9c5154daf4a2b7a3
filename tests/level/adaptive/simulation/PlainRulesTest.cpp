#include "tests/level/adaptive/simulation/PlainRules.h"

#include "level/adaptive/simulation/Simulation.h"

#include <gtest/gtest.h>

namespace game::simulation {

namespace {

// Levels and boards made up at random, as full of obstacles as can be.
class Inventor {
public:
    explicit Inventor(uint64_t seed) : random(seed) {}

    std::shared_ptr<LevelTables> level() {
        auto level = std::make_shared<LevelTables>();
        for (int k = random.range(0, 4); k >= 0; --k) {
            level->winConditions.push_back(
                pick({1,  2,  3,  4,  7,  8,   9,   10,  20,  21,  60,  61,  63,  70,  71, 80,
                      81, 83, 86, 90, 91, 100, 101, 107, 108, 112, 114, 127, 128, 131, 135}));
            level->winConditionDenominator.push_back(random.range(1, 20));
        }
        level->haveCarpetCondition = std::ranges::count(level->winConditions, CARPET_CONDITION);

        int holes = pick({0, 5, 20}), gravity = chance(80) ? 0 : random.range(1, 4);
        for (int cell = 0; cell < NUM_CELLS; ++cell) {
            level->cellType.cells[cell] = !chance(holes);
            level->gravityDirections.cells[cell] = gravity;
            level->gravityFallDirections.cells[cell] = gravity ^ 2;
            level->cellBlockedDirections.cells[cell] = chance(3) ? random.range(0, 16) : 0;
        }
        auto [dc, dr] = gravityToFallDir[gravity];
        for (int i = 0; i < NUM_ROWS; ++i)
            for (int j = 0; j < NUM_COLS; ++j)
                if (!onBoard(i + dr, j + dc)) level->startPositions.push_back({j, i});
        return level;
    }

    GameState board(const LevelTables& level) {
        GameState board;
        int conditions = static_cast<int>(level.winConditions.size());
        board.winConditionProgresses = ConditionValues(conditions);
        board.winConditionMinTargteProgress = ConditionValues(conditions, random.range(0.f, 0.5f));
        board.winConditionMaxTargteProgress = ConditionValues(conditions, random.range(0.5f, 1.f));
        int colors = random.range(2, 8), rareBlocks = pick({0, 5, 20}), covers = pick({0, 5, 20});
        for (int cell = 0; cell < NUM_CELLS; ++cell) {
            if (!level.cellType.cells[cell] && !chance(10)) continue; // even holes may hold something
            uint8_t& block = board.blockType.cells[cell];
            int& decorator = board.blockDecorator.cells[cell];
            block = random.range(1, colors);
            if (chance(rareBlocks))
                block =
                    pick({0,  0,  8,  8,  9,  10, 20, 20, 21, 51, 52,  60,  61,  70,  71,  72,  77,  78, 79,
                          80, 82, 83, 84, 86, 87, 88, 89, 98, 99, 100, 101, 102, 103, 110, 118, 123, 125});
            if (chance(covers))
                decorator = pick({1,      2,       8,       16,      40,      64,      128,    192,    256,
                                  512,    1024,    2048,    4096,    8192,    16384,   24576,  32768,  65536,
                                  131072, 1 << 23, 1 << 24, 1 << 27, 1 << 28, 1 << 29, 64 | 1, 8 | 512});
            if (chance(covers) && block <= 7)
                decorator |= pick({HELPER_DECORATOR, BOMB2_DECORATOR, HELPER_DECORATOR | BOMB2_DECORATOR}) |
                             (chance(30) ? BOMB_DECORATOR : 0);
            if (block > 8 || decorator & (BOMB_DECORATOR | EARTH_DECORATOR))
                board.movesToAction.cells[cell] = random.range(1, 4);
            if (chance(covers)) {
                int ice = random.range(1, 4);
                board.cellDecorator.cells[cell] = ice << 2 | random.range(0, ice + 1);
            }
            if (chance(2)) board.cellDecorator.cells[cell] |= CARPET_DECORATOR;
            if (chance(covers) && chance(10))
                board.cellDecorator.cells[cell] |= random.range(1, 4) << 4 | random.range(1, 4) << 8;
        }
        for (int big = chance(30) ? 3 : 0; big > 0;
             --big) { // one in each part of the board, so that they don't overlap
            int i = random.range(0, 8), j = 4 * big - random.range(2, 5), hits = random.range(0, 3);
            bool isBoss = chance(50);
            for (int ni : {i, i + 1})
                for (int nj : {j, j + 1}) {
                    board.blockType[ni][nj] = isBoss ? BOSS_BLOCK : HEDGEHOG_FISH_BLOCK;
                    board.movesToAction[ni][nj] = isBoss ? hits : random.range(0, 3);
                    board.blockDecorator[ni][nj] = 0;
                }
            if (isBoss) board.blockType[i][j] = BOSS_BLOCK_MAIN;
        }
        return board;
    }

    bool chance(int percent) { return random.range(0, 100) < percent; }

private:
    int pick(std::initializer_list<int> values) {
        return values.begin()[random.range(0, static_cast<int>(values.size()))];
    }

    engine::Random random;
};

// Equal in all that a rule can change, also in what == leaves out.
bool same(const GameState& a, const GameState& b) {
    return a == b && a.cellDecorator == b.cellDecorator && a.GetLastMove() == b.GetLastMove() &&
           std::ranges::equal(a.winConditionProgresses, b.winConditionProgresses) &&
           a.currentScore == b.currentScore && a.lastMoveBonus == b.lastMoveBonus &&
           a.lastBlowPlagueDamaged == b.lastBlowPlagueDamaged;
}

}

TEST(PlainRules, giveTheSameBoards) {
    int boards = std::getenv("BOARDS") ? std::atoi(std::getenv("BOARDS")) : 2000;
    for (int seed = 1; seed <= boards; ++seed) {
        SCOPED_TRACE(seed);
        Inventor invent(seed);
        auto level = invent.level();
        bool bombBonuses = invent.chance(50), flyThroughHoles = invent.chance(70);
        engine::Random random(seed), plainRandom(seed);
        Simulation simulation(level, random, {bombBonuses, !flyThroughHoles});
        PlainRules plain(*level, plainRandom, bombBonuses, flyThroughHoles);
        plain.weights.PLAGUE_PENALTY = simulation.weights.PLAGUE_PENALTY = 0.01f;
        plain.weights.BOX_PENALTY = simulation.weights.BOX_PENALTY = 0.009f;
        plain.weights.BOMB_PENALTY = simulation.weights.BOMB_PENALTY = 0.05f;

        GameState board = invent.board(*level), expected = board;
        auto text = [&](const GameState& board) { return "\n" + simulation.ToString(board); };
        for (int step = 0; step < 3; ++step) {
            GameState before = board;
            plain.Blow(expected), simulation.Blow(board);
            ASSERT_TRUE(same(expected, board)) << text(before) << text(expected) << text(board);
            before = board;
            plain.Collapse(expected), simulation.Collapse(board);
            ASSERT_TRUE(same(expected, board)) << text(before) << text(expected) << text(board);
            ASSERT_EQ(plain.GetTotalEstimate(board), simulation.GetTotalEstimate(board)) << text(board);
        }
        ASSERT_EQ(plain.HaveMoves(board), simulation.HaveMoves(board)) << text(board);
        auto expectedMoves = plain.GeneratePlayerMoves(board),
             moves = simulation.GeneratePlayerMoves(board, false);
        ASSERT_EQ(expectedMoves.size(), moves.size()) << text(board);
        for (size_t k = 0; k < moves.size(); ++k)
            ASSERT_TRUE(same(expectedMoves[k], moves[k])) << moves[k].GetLastMove().ToString() << text(board)
                                                          << text(expectedMoves[k]) << text(moves[k]);
    }
}

}
