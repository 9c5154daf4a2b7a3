#include "tests/level/adaptive/simulation/Inventor.h"

namespace game::simulation {

std::shared_ptr<LevelTables> Inventor::level() {
    auto level = std::make_shared<LevelTables>();
    for (int k = random_.range(0, 4); k >= 0; --k) {
        level->winConditions.push_back(
            pick({1,  2,  3,  4,  7,  8,   9,   10,  20,  21,  60,  61,  63,  70,  71, 80,
                  81, 83, 86, 90, 91, 100, 101, 107, 108, 112, 114, 127, 128, 131, 135}));
        level->winConditionDenominator.push_back(random_.range(1, 20));
    }
    level->haveCarpetCondition = std::ranges::count(level->winConditions, CARPET_CONDITION);

    int holes = pick({0, 5, 20}), gravity = chance(80) ? 0 : random_.range(1, 4);
    for (int cell = 0; cell < NUM_CELLS; ++cell) {
        level->cellType.cells[cell] = !chance(holes);
        level->gravityDirections.cells[cell] = gravity;
        level->gravityFallDirections.cells[cell] = gravity ^ 2;
        level->cellBlockedDirections.cells[cell] = chance(3) ? random_.range(0, 16) : 0;
    }
    auto [dc, dr] = gravityToFallDir[gravity];
    for (int i = 0; i < NUM_ROWS; ++i)
        for (int j = 0; j < NUM_COLS; ++j)
            if (!onBoard(i + dr, j + dc)) level->startPositions.push_back({j, i});
    return level;
}

GameState Inventor::board(const LevelTables& level) {
    GameState board;
    int conditions = static_cast<int>(level.winConditions.size());
    board.winConditionProgresses = ConditionValues(conditions);
    board.winConditionMinTargteProgress = ConditionValues(conditions, random_.range(0.f, 0.5f));
    board.winConditionMaxTargteProgress = ConditionValues(conditions, random_.range(0.5f, 1.f));
    int colors = random_.range(2, 8), rare = pick({0, 5, 20}), covered = pick({0, 5, 20});
    for (int cell = 0; cell < NUM_CELLS; ++cell) {
        if (level.cellType.cells[cell] == HOLE && !chance(10)) continue; // even holes may hold something
        uint8_t& block = board.blockType.cells[cell];
        int &decorator = board.blockDecorator.cells[cell], ice = chance(covered) ? random_.range(1, 4) : 0;
        block = random_.range(1, colors);
        if (chance(rare))
            block = pick({0,  0,  8,  8,  9,  10, 20, 20, 21, 51, 52,  60,  61,  70,  71,  72,  77,  78, 79,
                          80, 82, 83, 84, 86, 87, 88, 89, 98, 99, 100, 101, 102, 103, 110, 118, 123, 125});
        if (chance(covered))
            decorator = pick({IVY_DAMAGE,
                              2 * IVY_DAMAGE,
                              BOX_DAMAGE,
                              2 * BOX_DAMAGE,
                              5 * BOX_DAMAGE,
                              CHAIN_DAMAGE,
                              2 * CHAIN_DAMAGE,
                              3 * CHAIN_DAMAGE,
                              BOMB_DECORATOR,
                              PLAGUE_DECORATOR,
                              DIRTY_DECORATOR,
                              SEAHORSE_DAMAGE,
                              2 * SEAHORSE_DAMAGE,
                              WEB_DECORATOR,
                              2 * JELLY_DAMAGE,
                              3 * JELLY_DAMAGE,
                              4 * JELLY_DAMAGE,
                              4 << MARK_DECORATOR_BASE,
                              COLOR_DECORATOR,
                              TORNADO_DECORATOR,
                              WRECKAGE_AFTER_TORNADO_DECORATOR,
                              1 << ICE_BLOCK_DECORATOR_BASE,
                              2 << ICE_BLOCK_DECORATOR_BASE,
                              EARTH_DECORATOR,
                              CHAIN_DAMAGE | IVY_DAMAGE,
                              BOX_DAMAGE | PLAGUE_DECORATOR});
        if (chance(covered) && isColor(block))
            decorator |= pick({HELPER_DECORATOR, BOMB2_DECORATOR, HELPER_DECORATOR | BOMB2_DECORATOR,
                               HELPER_DECORATOR | BOMB_DECORATOR});
        if (block > MULTICOLOR_BLOCK || decorator & (BOMB_DECORATOR | EARTH_DECORATOR))
            board.movesToAction.cells[cell] = random_.range(1, 4);
        board.cellDecorator.cells[cell] = ice << ICE_BEGIN_BASE | random_.range(0, ice + 1);
        if (chance(2)) board.cellDecorator.cells[cell] |= CARPET_DECORATOR;
        if (chance(covered) && chance(10))
            board.cellDecorator.cells[cell] |=
                random_.range(1, 4) << BEAR_WIDTH_BASE | random_.range(1, 4) << BEAR_HEIGHT_BASE;
    }
    if (chance(30))
        for (int j : {0, 4, 8}) addBigBlock(board, random_.range(0, NUM_ROWS - 1), j + random_.range(0, 3));
    return board;
}

// A fish or a boss on two rows and columns.
void Inventor::addBigBlock(GameState& board, int i, int j) {
    bool isBoss = chance(50);
    int hits = random_.range(0, 3);
    for (int ni : {i, i + 1})
        for (int nj : {j, j + 1}) {
            board.blockType[ni][nj] = isBoss ? BOSS_BLOCK : HEDGEHOG_FISH_BLOCK;
            board.movesToAction[ni][nj] = isBoss ? hits : random_.range(0, 3);
            board.blockDecorator[ni][nj] = 0;
        }
    if (isBoss) board.blockType[i][j] = BOSS_BLOCK_MAIN;
}

}
