#include "level/adaptive/simulation/BoardMasks.h"
#include "level/adaptive/simulation/Simulation.h"

namespace game::simulation {

// All cells in lines of three or more.
static CellSet lines(CellSet cells, auto direction) {
    CellSet pairs = cells & cells.moved(opposite(direction));
    CellSet starts = pairs & pairs.moved(opposite(direction));
    CellSet seconds = starts.moved(direction);
    return starts | seconds | seconds.moved(direction);
}

static int longestLine(CellSet cells, auto direction) {
    int length = 0;
    for (; cells; cells &= cells.moved(direction)) ++length;
    return length;
}

// The matched cells that hang together with the first one and hold the same block now: an earlier hit of this pass may
// have changed some.
static CellSet firstComponent(const GameState& board, CellSet matched) {
    CellSet same, component;
    for (int cell : matched)
        if (board.blockType.cells[cell] == board.blockType.cells[matched.first()]) same.add(cell);
    component.add(matched.first());
    for (CellSet before; before != component;) {
        before = component;
        forEachDirection([&](auto direction) { component |= same & component.moved(direction); });
    }
    return component;
}

void Simulation::Blow(GameState& board) {
    board.estimate.reset();
    board.lastBlowPlagueDamaged = false;
    damagedCells_ = damagedBosses_ = CellSet();

    BoardMasks masks(board);
    CellSet matched;
    for (CellSet color : masks.colors) {
        color = (color & cells_) - masks.unmatchable;
        matched |= lines(color, Right) | lines(color, Down);
    }
    while (matched) {
        CellSet component = firstComponent(board, matched);
        ProcessComponent(board, component);
        matched -= component;
    }

    ProcessMultiCellBlocks(board, masks.fixed);
    ProcessAutoCollectingBlocks(board, masks.fixed);
    ProcessBearCells(board);
}

void Simulation::ProcessComponent(GameState& board, CellSet component) {
    int bonusCell = component.first(), firstBlockType = board.blockType.cells[bonusCell];
    auto isMoved = [&](int cell) {
        int i = cell / NUM_COLS, j = cell % NUM_COLS;
        return (i == board.moveI1 && j == board.moveJ1) || (i == board.moveI2 && j == board.moveJ2);
    };
    damageQueueTail_ = 0;
    for (int cell : component) {
        if (isMoved(cell)) bonusCell = cell;
        queueDamage(cell);
        DamageNeighbours(board, cell, firstBlockType);
    }
    ProcessDamagingQueue(board);
    if (int bonus = bonusFor(component)) {
        board.blockType.cells[bonusCell] = bonus;
        board.blockDecorator.cells[bonusCell] = 0;
    }
}

// The block that a match leaves behind, by its longest lines.
int Simulation::bonusFor(CellSet component) const {
    auto [less, more] = std::minmax({longestLine(component, Right), longestLine(component, Down)});
    if (!switches_.USE_TRV_BONUSES) return more >= 5 ? MULTICOLOR_BLOCK : NO_BLOCK;
    if (more >= 7 || (more >= 5 && less >= 3)) return BOMB4_BLOCK;
    if (more >= 6 || (more >= 5 && less >= 2)) return BOMB3_BLOCK;
    if (more == 5 || less >= 3) return BOMB2_BLOCK;
    return more == 4 ? BOMB1_BLOCK : NO_BLOCK;
}

// Fish and bosses cover two rows and two columns. A fish is known by its cell with the lowest row and highest column
// and goes when all four have no hits left; a boss by the cell with the lowest row and column, which speaks for all.
void Simulation::ProcessMultiCellBlocks(GameState& board, CellSet candidates) const {
    auto isSpent = [&](int i, int j, int block) {
        return onBoard(i, j) && board.blockType[i][j] == block && board.movesToAction[i][j] == 0;
    };
    for (int cell : candidates) {
        int i = cell / NUM_COLS, j = cell % NUM_COLS, other;
        if (isSpent(i, j, BOSS_BLOCK_MAIN))
            other = j + 1;
        else if (isSpent(i, j, HEDGEHOG_FISH_BLOCK) && isSpent(i, j - 1, HEDGEHOG_FISH_BLOCK) &&
                 isSpent(i + 1, j, HEDGEHOG_FISH_BLOCK) && isSpent(i + 1, j - 1, HEDGEHOG_FISH_BLOCK))
            other = j - 1;
        else
            continue;
        for (int row : {i, i + 1})
            for (int column : {j, other})
                if (onBoard(row, column))
                    board.blockType[row][column] = NO_BLOCK, board.blockDecorator[row][column] = 0;
    }
}

void Simulation::ProcessAutoCollectingBlocks(GameState& board, CellSet candidates) const {
    for (int cell : candidates) {
        int block = board.blockType.cells[cell];
        if (block == CHERRY_BLOCK)
            AddProgressToConditionType(board, CHERRY_CONDITION);
        else if (block >= ANIMAL_MIN && block <= ANIMAL_MAX &&
                 !(board.blockDecorator.cells[cell] & IMMOBILE_DECORATORS))
            AddProgressToConditionType(board, block - ANIMAL_MIN + ANIMAL_MIN_CONDITION);
        else
            continue;
        board.blockType.cells[cell] = NO_BLOCK;
        board.blockDecorator.cells[cell] = 0;
    }
}

// A bear is free when nothing holds any of its cells.
void Simulation::ProcessBearCells(GameState& board) const {
    for (int cell = 0; cell < NUM_CELLS; ++cell) {
        if (!(board.cellDecorator.cells[cell] & BEAR_DECORATOR)) continue;
        if (std::ranges::any_of(bearCells(board, cell), [&](int held) {
                return board.cellDecorator.cells[held] & ICE_CURRENT_DECORATOR ||
                       board.blockDecorator.cells[held] & IMMOBILE_DECORATORS;
            }))
            continue;
        board.cellDecorator.cells[cell] &= ~BEAR_DECORATOR;
        AddProgressToConditionType(board, BEAR_CONDITION);
    }
}

// The cells under the bear that is noted on this cell, none without one.
CellSet Simulation::bearCells(const GameState& board, int cell) {
    int ground = board.cellDecorator.cells[cell], i = cell / NUM_COLS, j = cell % NUM_COLS;
    int width = ground >> BEAR_WIDTH_BASE & 15, height = ground >> BEAR_HEIGHT_BASE & 15;
    CellSet cells;
    for (int row = std::max(0, i - height + 1); row <= i; ++row)
        for (int column = j; column < std::min(NUM_COLS, j + width); ++column)
            cells.add(row * NUM_COLS + column);
    return cells;
}

}
