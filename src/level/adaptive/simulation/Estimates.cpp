#include "level/adaptive/simulation/Simulation.h"
#include "level/adaptive/simulation/Swaps.h"

namespace game::simulation {

// What the estimates of all goals have in common.
struct Simulation::Outlook {
    BoardMasks masks;
    PossibleMatches possible;
    float worth = 0; // of bonus blocks, less that of obstacles

    explicit Outlook(const GameState& board) : masks(board) {}
};

Simulation::Outlook Simulation::outlook(const GameState& board) const {
    Outlook outlook(board);
    const BoardMasks& masks = outlook.masks;
    outlook.possible = possibleMatches(board, masks, (masks.movable() & cells_) - masks.immobile);
    for (int cell : (masks.decorated | masks.specials) & cells_) {
        int block = board.blockType.cells[cell], decorator = board.blockDecorator.cells[cell];
        int moves = board.movesToAction.cells[cell];
        if (decorator & PLAGUE_DECORATOR) outlook.worth -= weights.PLAGUE_PENALTY;
        outlook.worth -= weights.BOX_PENALTY * ((decorator & BOX_DECORATOR) >> BOX_BASE);
        if (decorator & BOMB_DECORATOR && moves <= 10) outlook.worth -= weights.BOMB_PENALTY * (10 - moves);
        if (decorator & UNMATCHABLE_DECORATORS) continue;
        if (isColor(block) && decorator & SECOND_LEVEL_DECORATORS) outlook.worth += weights.WAVE_ADD;
        outlook.worth += weights.ofSpecial(block);
    }
    return outlook;
}

float Simulation::GetConditionEstimate(const GameState& board, int conditionIndex) const {
    return conditionEstimate(board, conditionIndex, outlook(board));
}

float Simulation::conditionEstimate(const GameState& board, int conditionIndex,
                                    const Outlook& outlook) const {
    int code = level_->winConditions[conditionIndex];
    float gain = 0;
    if (code >= COLOR_MIN_CONDITION && code <= COLOR_MAX_CONDITION) {
        for (int cell : outlook.masks.colors[code])
            gain += outlook.possible.blocks.has(cell) ? weights.COLOR_CONDITION_POSSIBLE_MATCH
                                                      : weights.COLOR_CONDITION_NO_MATCH;
    } else if (code >= MARK_CONDITION_MIN && code <= MARK_CONDITION_MAX) {
        int mark = (code - MARK_CONDITION_MIN + 1) << MARK_DECORATOR_BASE;
        for (int cell : outlook.masks.decorated)
            if ((board.blockDecorator.cells[cell] & MARK_DECORATOR) == mark)
                gain += outlook.possible.blocks.has(cell) ? weights.MARK_CONDITION_POSSIBLE_MATCH
                                                          : weights.MARK_CONDITION_NO_MATCH;
    } else if (code >= ICE_CONDITION_BASE && code < ICE_CONDITION_BASE + MAX_ICE_LEVEL) {
        gain = iceEstimate(board, code - ICE_CONDITION_BASE + 1, outlook.possible.cells);
    } else if (code >= DUCK_CONDITION_MIN && code <= DUCK_CONDITION_MAX) {
        for (int cell : outlook.masks.ducks)
            if (board.blockType.cells[cell] == code)
                gain += duckEstimate(board, cell, outlook.possible.cells);
    } else {
        return 0;
    }
    return outlook.worth + gain / level_->winConditionDenominator[conditionIndex];
}

float Simulation::GetTotalEstimate(GameState& board) const {
    if (board.estimate) return *board.estimate;
    Outlook outlook = this->outlook(board);
    float sum = 0;
    for (int k = 0; k < board.winConditionProgresses.size(); ++k) {
        float middle = (board.winConditionMinTargteProgress[k] + board.winConditionMaxTargteProgress[k]) / 2;
        float expected = conditionEstimate(board, k, outlook) * board.progressMultiplier;
        float distance = std::max(-1.f, board.winConditionProgresses[k] + expected - middle);
        sum += distance * distance;
    }
    board.estimate = std::sqrt(sum);
    return *board.estimate;
}

float Simulation::iceEstimate(const GameState& board, int level, CellSet possible) const {
    float sum = 0;
    for (int cell = 0; cell < NUM_CELLS; ++cell) {
        if ((board.cellDecorator.cells[cell] & ICE_BEGIN_DECORATOR) >> ICE_BEGIN_BASE != level) continue;
        int block = board.blockType.cells[cell];
        if (possible.has(cell)) sum += weights.ICE_CONDITION_MATCH / level;
        if (block == HEDGEHOG_FISH_BLOCK || block == BOSS_BLOCK || block == BOSS_BLOCK_MAIN)
            sum += weights.ICE_CONDITION_BOSS * board.movesToAction.cells[cell];
        else if (!movableType[block])
            sum += weights.ICE_CONDITION_UNMOVABLE;
    }
    return sum;
}

// The fewer obstacles on a duck's way to the exit, or to the next duck of its kind, the better.
float Simulation::duckEstimate(const GameState& board, int duck, CellSet possible) const {
    auto direction = [&](intVec2 at) { return level_->gravityDirections[at.r][at.c]; };
    auto hasGravity = [&](intVec2 at) { return direction(at) >= 0 && direction(at) < 4; };
    intVec2 at{duck % NUM_COLS, duck / NUM_COLS};
    if (!hasGravity(at)) return 0;

    int cost = 0;
    for (int steps = 0; hasGravity(at) && steps < NUM_CELLS; ++steps) {
        at = at + gravityToFallDir[direction(at)];
        if (!onBoard(at.r, at.c) || level_->cellType[at.r][at.c] == HOLE) break;
        int block = board.blockType[at.r][at.c];
        if (block == board.blockType.cells[duck]) break;
        if (board.blockDecorator[at.r][at.c] & IMMOBILE_DECORATORS)
            cost += 20;
        else if (block == WALL_BLOCK)
            cost += 100;
        else if (block == HEDGEHOG_FISH_BLOCK)
            cost += 10 * board.movesToAction[at.r][at.c];
        else
            cost += possible.has(at.r * NUM_COLS + at.c) ? 5 : 20;
    }
    return cost <= weights.DUCK_SUM_DENOMINATOR ? weights.DUCK_SUM_BASE - cost / weights.DUCK_SUM_DENOMINATOR
                                                : 0;
}

int Simulation::CompareByEstimate(GameState& a, GameState& b) const {
    float ea = GetTotalEstimate(a), eb = GetTotalEstimate(b);
    return eb - 0.000001f > ea ? -1 : eb + 0.000001f < ea ? 1 : 0;
}

bool Simulation::IsProgressInsideTargets(const GameState& board) const {
    for (int k = 0; k < board.winConditionProgresses.size(); ++k)
        if (board.winConditionProgresses[k] < board.winConditionMinTargteProgress[k] - 0.000001f ||
            board.winConditionProgresses[k] > board.winConditionMaxTargteProgress[k] + 0.000001f)
            return false;
    return true;
}

bool Simulation::IsFinal(const GameState& board) const {
    return std::ranges::all_of(board.winConditionProgresses,
                               [](float progress) { return progress >= 0.9999f; });
}

}
