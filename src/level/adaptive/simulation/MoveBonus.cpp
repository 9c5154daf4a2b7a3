/*
 * Prices a move in two steps: initBonusComputation fills a table with the worth of a hit on each
 * cell, and computeBonus adds up the entries of damagedCells_. Each cell of that set counts once,
 * however often it was hit.
 */
#include "level/adaptive/simulation/Simulation.h"

namespace game::simulation {

// Before a move: what a hit on each cell will be worth.
void Simulation::initBonusComputation(GameState& board) {
    bonusForDamage_.fill(0);
    for (int cell : CellSet::all()) {
        if (isTargetCell(board, cell)) addTargetBonus(cell);
        if (board.blockDecorator.cells[cell] & bombDecorator) bonusForDamage_[cell] += weights.bombPenalty;
    }
    for (int bear : CellSet::all())
        for (int cell : bearCells(board, bear))
            if (board.cellDecorator.cells[cell] & iceCurrentDecorator ||
                board.blockDecorator.cells[cell] & immobileDecorators ||
                !movableType[board.blockType.cells[cell]]) {
                bonusForDamage_[cell] += weights.bearDamageBonus;
                addTargetBonus(cell);
            }
    board.lastMoveBonus = 0;
}

// Each direction starts at the target itself, which thus gets all four start values, and ends at
// the edge or below zero. With a start of 3 and a delta of -1 the target gets 3, the next cells 2,
// 1 and 0.
void Simulation::addTargetBonus(int cell) {
    for (int d = 0; d < 4; ++d) {
        float value = weights.damageCellBonusStart[d];
        for (int i = cell / numCols, j = cell % numCols; value >= 0 && onBoard(i, j);
             i += di[d], j += dj[d]) {
            bonusForDamage_[i * numCols + j] += value;
            value += weights.damageCellBonusDelta[d];
        }
    }
    bonusForDamage_[cell] += weights.targetDamageBonus;
}

// After it: the worth of all cells that it hit.
void Simulation::computeBonus(GameState& board) const {
    for (int cell : damagedCells_) board.lastMoveBonus += bonusForDamage_[cell];
}

}
