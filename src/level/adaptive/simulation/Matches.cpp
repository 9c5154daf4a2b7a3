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

void Simulation::blow(GameState& board) { blow(board, BoardMasks(board), cells_); }

void Simulation::blow(GameState& board, const BoardMasks& masks, CellSet resting) {
    board.estimate.reset();
    board.lastBlowPlagueDamaged = false;
    damagedCells_ = damagedBosses_ = carpeted_ = uncounted_ = slowCells_ = CellSet();

    CellSet matched;
    for (CellSet color : masks.colors) {
        color = (color & resting) - masks.unmatchable;
        matched |= lines(color, right) | lines(color, down);
    }
    while (matched) {
        CellSet component = firstComponent(board, matched);
        processComponent(board, component);
        matched -= component;
    }

    processMultiCellBlocks(board, masks.fixed);
    processAutoCollectingBlocks(board, masks.fixed);
    processBearCells(board);
    leadCables(board);
}

// The first cell of the uppermost row.
static int highest(CellSet cells) {
    int row = cells.last() / numCols;
    while (cells.first() / numCols < row) cells.remove(cells.first());
    return cells.first();
}

void Simulation::processComponent(GameState& board, CellSet component) {
    CellSet landed = component & board.landed;
    int bonusCell = landed ? highest(landed) : component.first();
    int firstBlockType = board.blockType.cells[bonusCell];
    auto isMoved = [&](int cell) {
        int i = cell / numCols, j = cell % numCols;
        return (i == board.moveI1 && j == board.moveJ1) || (i == board.moveI2 && j == board.moveJ2);
    };
    damageQueueTail_ = 0;
    laysCarpet_ = std::ranges::any_of(component, [&](int cell) { return spreadsCarpet(board, cell); });
    bool isDirty = std::ranges::any_of(
        component, [&](int cell) { return board.blockDecorator.cells[cell] & dirtyDecorator; });
    if (isDirty) uncounted_ |= component;
    for (int cell : component) {
        if (isMoved(cell)) bonusCell = cell;
        queueDamage(cell);
    }
    laysCarpet_ = false;
    for (int cell : component) damageNeighbours(board, cell, firstBlockType);
    processDamagingQueue(board);
    if (int bonus = bonusFor(component)) {
        slowCells_ |= component;
        board.blockType.cells[bonusCell] = bonus;
        board.blockDecorator.cells[bonusCell] = 0;
    }
}

// The block that a match leaves behind, by its longest lines.
int Simulation::bonusFor(CellSet component) const {
    auto [less, more] = std::minmax({longestLine(component, right), longestLine(component, down)});
    if (!switches_.useTrvBonuses) return more >= 5 ? multicolorBlock : noBlock;
    if (more >= 7) return bomb4Block;
    int crossed = less >= 3 ? bonusForCrossing(component) : noBlock;
    if (crossed == bomb4Block || more < 6)
        return std::max(crossed, more >= 5 ? bomb2Block : more == 4 ? bomb1Block : noBlock);
    return bomb3Block;
}

// Of two lines that cross: a T with a stem in the middle of five and a corner of four each count most, then a stem on the
// inner blocks of four.
int Simulation::bonusForCrossing(CellSet component) const {
    // With so many more behind it in a direction
    auto with = [&](auto direction, int count) {
        CellSet cells = component;
        for (; count > 0; --count) cells &= cells.moved(opposite(direction));
        return cells;
    };
    CellSet stemAcross = with(left, 2) | with(right, 2), stemAlong = with(up, 2) | with(down, 2);
    if ((with(left, 2) & with(right, 2) & stemAlong) | (with(up, 2) & with(down, 2) & stemAcross) |
        ((with(left, 3) | with(right, 3)) & (with(up, 3) | with(down, 3))))
        return bomb4Block;
    if (((with(left, 1) & with(right, 1)) | (with(up, 1) & with(down, 1))) & stemAcross & stemAlong)
        return bomb3Block;
    return bomb2Block;
}

// Fish and bosses cover two rows and two columns. A fish is known by its cell with the lowest row and highest column
// and goes when all four have no hits left; a boss by the cell with the lowest row and column, which speaks for all.
void Simulation::processMultiCellBlocks(GameState& board, CellSet candidates) const {
    auto isSpent = [&](int i, int j, int block) {
        return onBoard(i, j) && board.blockType[i][j] == block && board.movesToAction[i][j] == 0;
    };
    for (int cell : candidates) {
        int i = cell / numCols, j = cell % numCols, other;
        bool isBoss = isSpent(i, j, bossBlockMain);
        if (isBoss)
            other = j + 1;
        else if (isSpent(i, j, hedgehogFishBlock) && isSpent(i, j - 1, hedgehogFishBlock) &&
                 isSpent(i + 1, j, hedgehogFishBlock) && isSpent(i + 1, j - 1, hedgehogFishBlock))
            other = j - 1;
        else
            continue;
        for (int row : {i, i + 1})
            for (int column : {j, other})
                if (onBoard(row, column))
                    board.blockType[row][column] = noBlock, board.blockDecorator[row][column] = 0;
        addProgressToConditionType(board, isBoss ? bossCondition : fishCondition);
    }
}

void Simulation::processAutoCollectingBlocks(GameState& board, CellSet candidates) const {
    for (int cell : candidates) {
        int block = board.blockType.cells[cell];
        if (block == cherryBlock)
            addProgressToConditionType(board, cherryCondition);
        else if (block >= animalMin && block <= animalMax &&
                 !(board.blockDecorator.cells[cell] & immobileDecorators))
            addProgressToConditionType(board, block - animalMin + animalMinCondition);
        else
            continue;
        board.blockType.cells[cell] = noBlock;
        board.blockDecorator.cells[cell] = 0;
    }
}

// A bear is free when nothing holds any of its cells.
void Simulation::processBearCells(GameState& board) const {
    auto& ground = board.cellDecorator.cells;
    if (!(std::accumulate(ground.begin(), ground.end(), 0, std::bit_or()) & bearDecorator)) return;
    for (int cell = 0; cell < numCells; ++cell) {
        if (!(board.cellDecorator.cells[cell] & bearDecorator)) continue;
        if (std::ranges::any_of(bearCells(board, cell), [&](int held) {
                return board.cellDecorator.cells[held] & iceCurrentDecorator ||
                       board.blockDecorator.cells[held] & immobileDecorators;
            }))
            continue;
        board.cellDecorator.cells[cell] &= ~bearDecorator;
        addProgressToConditionType(board, bearCondition);
    }
}

// Each cable that was hit leads on to the cells around it and lights the lamps there.
void Simulation::leadCables(GameState& board) const {
    if (!std::ranges::count(level_->winConditions, conductCondition)) return;
    CellSet around;
    for (int cell : damagedCells_)
        if (board.cellDecorator.cells[cell] & cableDecorator)
            for (int next : neighbours.cells[cell]) around.add(next);
    for (int cell : around& cells_) {
        board.cellDecorator.cells[cell] |= cableDecorator;
        if (board.blockType.cells[cell] != conductBlock) continue;
        board.blockType.cells[cell] = noBlock;
        addProgressToConditionType(board, conductCondition);
    }
}

// The cells under the bear that is noted on this cell, none without one.
CellSet Simulation::bearCells(const GameState& board, int cell) {
    int ground = board.cellDecorator.cells[cell], i = cell / numCols, j = cell % numCols;
    int width = ground >> bearWidthBase & 15, height = ground >> bearHeightBase & 15;
    CellSet cells;
    for (int row = std::max(0, i - height + 1); row <= i; ++row)
        for (int column = j; column < std::min(numCols, j + width); ++column)
            cells.add(row * numCols + column);
    return cells;
}

}
