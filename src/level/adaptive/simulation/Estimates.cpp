/*
 * Judges how near a board is to the level's goals, without playing on. The outlook is gathered
 * once per board, then each goal adds what its own cells promise, and the sum goes on top of the
 * progress already made. getTotalEstimate turns these expected progresses into one distance from
 * the middles of the target bands, so a smaller number is better. It keeps the result in
 * board.estimate, which has to be reset when the board changes, as blow and Falls do.
 */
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
        if (decorator & plagueDecorator) outlook.worth -= weights.plaguePenalty;
        outlook.worth -= weights.boxPenalty * ((decorator & boxDecorator) >> boxBase);
        // The penalty grows as the bomb runs down: with 10 moves left it is 0, with 3 left it is 7
        // times bombPenalty.
        if (decorator & bombDecorator && moves <= 10) outlook.worth -= weights.bombPenalty * (10 - moves);
        // The penalties are already taken at this point; a bonus block that can't be matched adds
        // nothing to make up for them.
        if (decorator & unmatchableDecorators) continue;
        if (isColor(block) && decorator & secondLevelDecorators) outlook.worth += weights.waveAdd;
        outlook.worth += weights.ofSpecial(block);
    }
    return outlook;
}

float Simulation::getConditionEstimate(const GameState& board, int conditionIndex) const {
    return conditionEstimate(board, conditionIndex, outlook(board));
}

float Simulation::conditionEstimate(const GameState& board, int conditionIndex,
                                    const Outlook& outlook) const {
    int code = level_->winConditions[conditionIndex];
    float gain = 0;
    if (code >= colorMinCondition && code <= colorMaxCondition) {
        for (int cell : outlook.masks.colors[code])
            gain += outlook.possible.blocks.has(cell) ? weights.colorConditionPossibleMatch
                                                      : weights.colorConditionNoMatch;
    } else if (code >= markConditionMin && code <= markConditionMax) {
        // The decorator holds marks counted from 1 and shifted: the code markConditionMin + 1
        // looks for 2 << markDecoratorBase.
        int mark = (code - markConditionMin + 1) << markDecoratorBase;
        for (int cell : outlook.masks.decorated)
            if ((board.blockDecorator.cells[cell] & markDecorator) == mark)
                gain += outlook.possible.blocks.has(cell) ? weights.markConditionPossibleMatch
                                                          : weights.markConditionNoMatch;
    } else if (code >= iceConditionBase && code < iceConditionBase + maxIceLevel) {
        gain = iceEstimate(board, code - iceConditionBase + 1, outlook.possible.cells);
    } else if (code >= duckConditionMin && code <= duckConditionMax) {
        for (int cell : outlook.masks.fallers)
            if (board.blockType.cells[cell] == code)
                gain += duckEstimate(board, cell, outlook.possible.cells);
    } else {
        // Leaves out worth as well, so a goal of another kind is expected to stay at its present
        // progress.
        return 0;
    }
    // Only gain is measured against the amount wanted, worth is added undivided: a gain of 6 with
    // a denominator of 30 adds 0.2.
    return outlook.worth + gain / level_->winConditionDenominator[conditionIndex];
}

ConditionValues Simulation::getExpectedProgresses(const GameState& board) const {
    Outlook outlook = this->outlook(board);
    ConditionValues expected = board.winConditionProgresses;
    for (int k = 0; k < expected.size(); ++k)
        expected[k] += conditionEstimate(board, k, outlook) * board.progressMultiplier;
    return expected;
}

float Simulation::getTotalEstimate(GameState& board) const {
    if (board.estimate) return *board.estimate;
    ConditionValues expected = getExpectedProgresses(board);
    float sum = 0;
    for (int k = 0; k < expected.size(); ++k) {
        float middle = (board.winConditionMinTargteProgress[k] + board.winConditionMaxTargteProgress[k]) / 2;
        // A shortfall counts as 1 at most, an excess in full: 0.2 against a middle of 1.5 adds 1
        // to the sum, while 2 against 0.5 adds 2.25.
        float distance = std::max(-1.f, expected[k] - middle);
        sum += distance * distance;
    }
    board.estimate = std::sqrt(sum);
    return *board.estimate;
}

float Simulation::iceEstimate(const GameState& board, int level, CellSet possible) const {
    float sum = 0;
    for (int cell = 0; cell < numCells; ++cell) {
        if ((board.cellDecorator.cells[cell] & iceBeginDecorator) >> iceBeginBase != level) continue;
        int block = board.blockType.cells[cell];
        if (possible.has(cell)) sum += weights.iceConditionMatch / level;
        if (block == hedgehogFishBlock || block == bossBlock || block == bossBlockMain)
            sum += weights.iceConditionBoss * board.movesToAction.cells[cell];
        else if (!movableType[block])
            sum += weights.iceConditionUnmovable;
    }
    return sum;
}

// The fewer obstacles on a duck's way to the exit, or to the next duck of its kind, the better.
float Simulation::duckEstimate(const GameState& board, int duck, CellSet possible) const {
    auto direction = [&](intVec2 at) { return level_->gravityDirections[at.r][at.c]; };
    auto hasGravity = [&](intVec2 at) { return direction(at) >= 0 && direction(at) < 4; };
    intVec2 at{duck % numCols, duck / numCols};
    if (!hasGravity(at)) return 0;

    // The first case that fits a cell decides its cost: a wall under an immobile decorator counts
    // 20, not 100. Two cells with a possible match and a fish with 3 hits left make 5 + 5 + 30 =
    // 40.
    int cost = 0;
    // The bound on steps ends the walk where gravity leads in a circle.
    for (int steps = 0; hasGravity(at) && steps < numCells; ++steps) {
        at = at + gravityToFallDir[direction(at)];
        if (!onBoard(at.r, at.c) || level_->cellType[at.r][at.c] == hole) break;
        int block = board.blockType[at.r][at.c];
        if (block == board.blockType.cells[duck]) break;
        if (board.blockDecorator[at.r][at.c] & immobileDecorators)
            cost += 20;
        else if (block == wallBlock)
            cost += 100;
        else if (block == hedgehogFishBlock)
            cost += 10 * board.movesToAction[at.r][at.c];
        else
            cost += possible.has(at.r * numCols + at.c) ? 5 : 20;
    }
    return cost <= weights.duckSumDenominator ? weights.duckSumBase - cost / weights.duckSumDenominator : 0;
}

int Simulation::compareByEstimate(GameState& a, GameState& b) const {
    float ea = getTotalEstimate(a), eb = getTotalEstimate(b);
    return eb - 0.000001f > ea ? -1 : eb + 0.000001f < ea ? 1 : 0;
}

bool Simulation::isProgressInsideTargets(const GameState& board) const {
    for (int k = 0; k < board.winConditionProgresses.size(); ++k)
        if (board.winConditionProgresses[k] < board.winConditionMinTargteProgress[k] - 0.000001f ||
            board.winConditionProgresses[k] > board.winConditionMaxTargteProgress[k] + 0.000001f)
            return false;
    return true;
}

bool Simulation::isFinal(const GameState& board) const {
    // A little short of 1, since float sums such as ten times 0.1 need not give exactly 1. The
    // target bands play no part here.
    return std::ranges::all_of(board.winConditionProgresses,
                               [](float progress) { return progress >= 0.9999f; });
}

}
