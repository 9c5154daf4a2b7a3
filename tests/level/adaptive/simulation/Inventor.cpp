#include "tests/level/adaptive/simulation/Inventor.h"

namespace game::simulation {

std::shared_ptr<LevelTables> Inventor::level() {
    auto level = std::make_shared<LevelTables>();
    for (int k = random_.range(0, 4); k >= 0; --k) {
        level->winConditions.push_back(
            pick({1,  2,  3,  4,   7,   8,   9,   10,  20,  21,  60,  61,  63,  70,  71,  80,  81, 83,
                  86, 90, 91, 100, 101, 107, 108, 112, 114, 127, 128, 131, 135, 138, 139, 140, 141}));
        level->winConditionDenominator.push_back(random_.range(1, 20));
    }
    level->haveCarpetCondition = std::ranges::count(level->winConditions, carpetCondition);

    int holes = pick({0, 5, 20}), gravity = chance(80) ? 0 : random_.range(1, 4);
    for (int cell = 0; cell < numCells; ++cell) {
        level->cellType.cells[cell] = !chance(holes);
        level->gravityDirections.cells[cell] = gravity;
        level->gravityFallDirections.cells[cell] = gravity ^ 2;
        level->cellBlockedDirections.cells[cell] = chance(3) ? random_.range(0, 16) : 0;
    }
    auto [dc, dr] = gravityToFallDir[gravity];
    for (int i = 0; i < numRows; ++i)
        for (int j = 0; j < numCols; ++j)
            if (!onBoard(i + dr, j + dc)) level->startPositions.push_back({j, i});
    for (int cell = 0; cell < numCells && chance(50); ++cell) // new blocks come from the far end
        if (!onBoard(cell / numCols - dr, cell % numCols - dc)) level->generators.add(cell);
    return level;
}

GameState Inventor::board(const LevelTables& level) {
    GameState board;
    int conditions = static_cast<int>(level.winConditions.size());
    board.winConditionProgresses = ConditionValues(conditions);
    board.winConditionMinTargteProgress = ConditionValues(conditions, random_.range(0.f, 0.5f));
    board.winConditionMaxTargteProgress = ConditionValues(conditions, random_.range(0.5f, 1.f));
    int colors = random_.range(2, 8), rare = pick({0, 5, 20}), covered = pick({0, 5, 20});
    for (int cell = 0; cell < numCells; ++cell) {
        if (level.cellType.cells[cell] == hole && !chance(10)) continue; // even holes may hold something
        uint8_t& block = board.blockType.cells[cell];
        int &decorator = board.blockDecorator.cells[cell], ice = chance(covered) ? random_.range(1, 4) : 0;
        block = random_.range(1, colors);
        if (chance(rare))
            block = pick({0,  0,  8,   8,   9,   10,  20,  20,  21,  51,  52,  60, 61, 70,
                          71, 72, 77,  78,  79,  80,  82,  83,  84,  86,  87,  88, 89, 90,
                          98, 99, 100, 101, 102, 103, 110, 111, 114, 118, 123, 125});
        if (chance(covered))
            decorator = pick({ivyDamage,
                              2 * ivyDamage,
                              boxDamage,
                              2 * boxDamage,
                              5 * boxDamage,
                              chainDamage,
                              2 * chainDamage,
                              3 * chainDamage,
                              bombDecorator,
                              plagueDecorator,
                              dirtyDecorator,
                              seahorseDamage,
                              2 * seahorseDamage,
                              webDecorator,
                              4 << markDecoratorBase,
                              colorDecorator,
                              tornadoDecorator,
                              wreckageAfterTornadoDecorator,
                              1 << iceBlockDecoratorBase,
                              2 << iceBlockDecoratorBase,
                              earthDecorator,
                              chainDamage | ivyDamage,
                              boxDamage | plagueDecorator});
        if (chance(covered) && isColor(block))
            decorator |= pick({helperDecorator, bomb2Decorator, helperDecorator | bomb2Decorator,
                               helperDecorator | bombDecorator});
        if (block > multicolorBlock || decorator & (bombDecorator | earthDecorator))
            board.movesToAction.cells[cell] = random_.range(1, 4);
        board.cellDecorator.cells[cell] = ice << iceBeginBase | random_.range(0, ice + 1);
        if (chance(2)) board.cellDecorator.cells[cell] |= carpetDecorator;
        if (chance(covered) && chance(10))
            board.cellDecorator.cells[cell] |= random_.range(1, 4) << bearWidthBase | random_.range(1, 4)
                                                                                          << bearHeightBase;
    }
    if (chance(30))
        for (int j : {0, 4, 8}) addBigBlock(board, random_.range(0, numRows - 1), j + random_.range(0, 3));
    return board;
}

// A fish or a boss on two rows and columns.
void Inventor::addBigBlock(GameState& board, int i, int j) {
    bool isBoss = chance(50);
    int hits = random_.range(0, 3);
    for (int ni : {i, i + 1})
        for (int nj : {j, j + 1}) {
            board.blockType[ni][nj] = isBoss ? bossBlock : hedgehogFishBlock;
            board.movesToAction[ni][nj] = isBoss ? hits : random_.range(0, 3);
            board.blockDecorator[ni][nj] = 0;
        }
    if (isBoss) board.blockType[i][j] = bossBlockMain;
}

}
