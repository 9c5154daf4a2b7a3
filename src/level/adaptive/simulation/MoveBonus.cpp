#include "level/adaptive/simulation/Simulation.h"

namespace game::simulation {

// Before a move: what a hit on each cell will be worth.
void Simulation::InitBonusComputation(GameState& board) {
    bonusForDamage_.fill(0);
    for (int cell : CellSet::all()) {
        if (isTargetCell(board, cell)) AddTargetBonus(cell);
        if (board.blockDecorator.cells[cell] & BOMB_DECORATOR) bonusForDamage_[cell] += weights.BOMB_PENALTY;
    }
    for (int bear : CellSet::all())
        for (int cell : bearCells(board, bear))
            if (board.cellDecorator.cells[cell] & ICE_CURRENT_DECORATOR ||
                board.blockDecorator.cells[cell] & IMMOBILE_DECORATORS ||
                !movableType[board.blockType.cells[cell]]) {
                bonusForDamage_[cell] += weights.BEAR_DAMAGE_BONUS;
                AddTargetBonus(cell);
            }
    board.lastMoveBonus = 0;
}

void Simulation::AddTargetBonus(int cell) {
    for (int d = 0; d < 4; ++d) {
        float value = weights.DAMAGE_CELL_BONUS_START[d];
        for (int i = cell / NUM_COLS, j = cell % NUM_COLS; value >= 0 && onBoard(i, j);
             i += di[d], j += dj[d]) {
            bonusForDamage_[i * NUM_COLS + j] += value;
            value += weights.DAMAGE_CELL_BONUS_DELTA[d];
        }
    }
    bonusForDamage_[cell] += weights.TARGET_DAMAGE_BONUS;
}

// After it: the worth of all cells that it hit.
void Simulation::ComputeBonus(GameState& board) const {
    for (int cell : damagedCells_) board.lastMoveBonus += bonusForDamage_[cell];
}

}
