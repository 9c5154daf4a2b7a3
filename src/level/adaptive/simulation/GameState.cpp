/*
 * Copies, edits and compares boards. Both comparisons go through sameCells and sameProgress, but
 * operator== tells apart progress beyond a finished goal, while verifyStateModifications does not
 * and forgives more.
 */
#include "level/adaptive/simulation/GameState.h"

#include "engine/base/Text.h"

namespace game::simulation {

static bool sameProgress(const GameState& a, const GameState& b, float cap) {
    auto near = [cap](float x, float y) { return std::abs(std::min(x, cap) - std::min(y, cap)) <= 1e-4f; };
    return std::ranges::equal(a.winConditionProgresses, b.winConditionProgresses, near);
}

static bool sameCells(const GameState& a, const GameState& b) {
    // XOR leaves the bits that differ; those outside meaningfulCellDecorator don't count.
    auto same = [](int x, int y) { return ((x ^ y) & meaningfulCellDecorator) == 0; };
    return std::ranges::equal(a.cellDecorator.cells, b.cellDecorator.cells, same);
}

std::string Move::toString() const {
    return engine::Text::format("(r{0}, c{1}) <-> (r{2}, c{3})", r1, c1, r2, c2);
}

GameState GameState::clone() const {
    GameState copy = *this;
    copy.inGameDuration = 0;
    copy.storeLastMove(noMove, noMove, noMove, noMove);
    copy.lastMoveBonus = 0;
    copy.lastBlowPlagueDamaged = false;
    return copy;
}

// cellDecorator belongs to the place, not to the block, and stays where it is.
void GameState::swapElements(int i, int j, int ni, int nj) {
    std::swap(blockType[i][j], blockType[ni][nj]);
    std::swap(blockDecorator[i][j], blockDecorator[ni][nj]);
    std::swap(movesToAction[i][j], movesToAction[ni][nj]);
}

// Falls::match clears the move after its first blow, so that the bonuses of later matches go by
// landed instead.
void GameState::storeLastMove(int i1, int j1, int i2, int j2) {
    moveI1 = i1, moveJ1 = j1, moveI2 = i2, moveJ2 = j2;
}

bool GameState::haveBlock(int type) const { return std::ranges::count(blockType.cells, type) > 0; }

bool operator==(const GameState& a, const GameState& b) {
    return a.blockType == b.blockType && a.movesToAction == b.movesToAction &&
           a.blockDecorator == b.blockDecorator && sameCells(a, b) &&
           sameProgress(a, b, std::numeric_limits<float>::infinity());
}

bool StateWithValueComparer::operator()(const StateWithValue& a, const StateWithValue& b) const {
    // NaN goes behind every number and ties with itself, which keeps the order strict for sorting.
    if (std::isnan(a.value) || std::isnan(b.value)) return !std::isnan(a.value);
    return a.value > b.value;
}

bool verifyStateModifications(const GameState& currentState, const GameState& previousState) {
    auto& decorators = currentState.blockDecorator.cells;
    if (std::ranges::any_of(decorators, [](int d) { return d & tornadoDecorator; })) return true;
    // Under a colorDecorator the block type may differ from the foreseen one; decorators and
    // counters must still agree.
    for (int cell = 0; cell < numCells; ++cell)
        if (!(decorators[cell] & colorDecorator) &&
            currentState.blockType.cells[cell] != previousState.blockType.cells[cell])
            return false;
    // Progress is capped at 1, so 1.2 and 1.5 both pass as done.
    return currentState.blockDecorator == previousState.blockDecorator &&
           currentState.movesToAction == previousState.movesToAction &&
           sameCells(currentState, previousState) && sameProgress(currentState, previousState, 1);
}

}
