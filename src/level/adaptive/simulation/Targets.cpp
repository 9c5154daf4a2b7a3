/*
 * Answers whether a cell of a simulated board serves one of the level's goals. The row and column
 * form checks the range and turns the pair into one index, and haveTargets asks cell by cell until
 * one says yes. The index form walks level_->winConditions in order; a goal kind that it can't
 * settle itself goes to decidesTarget, whose answer ends the walk. Nothing here changes the board,
 * so the result depends on the board, the goals and their order alone.
 */
#include "engine/base/Error.h"
#include "engine/base/Log.h"
#include "level/adaptive/simulation/Simulation.h"

namespace game::simulation {

// Both ends belong to the range.
static bool within(int code, int first, int last) { return code >= first && code <= last; }

bool Simulation::isTargetCell(const GameState& board, int i, int j) const {
    // Cells are numbered row by row: with 9 columns, i = 2 and j = 3 give cell 21. The index form
    // makes no range check of its own, so callers that hold an unchecked pair must come through
    // here.
    if (onBoard(i, j)) return isTargetCell(board, i * numCols + j);
    engine::Log::info("GameState.IsTargetCell(i,j) Parameters is out of range");
    return false;
}

bool Simulation::haveTargets(const GameState& board) const {
    // Stops at the first target, so an unsupported goal code throws only if some cell gets as far
    // as that goal.
    return std::ranges::any_of(CellSet::all(), [&](int cell) { return isTargetCell(board, cell); });
}

// The first goals are of kinds that leave the answer to the next goal when the cell isn't theirs. All others decide at
// once, whatever goals follow.
bool Simulation::isTargetCell(const GameState& board, int cell) const {
    int block = board.blockType.cells[cell], decorator = board.blockDecorator.cells[cell];
    int ground = board.cellDecorator.cells[cell];
    // The order of the goals matters. With a pearl goal before an ice goal, a cell with the wanted
    // ice but no pearl is no target, since the pearl goal already returns false. With the ice goal
    // first it is one. Without goals no cell is a target.
    for (int code : level_->winConditions) {
        // A code's distance from the start of its range tells which level or block it wants. For
        // iceConditionBase + 2 the sum gives 3, so the ice bits, shifted down, must be exactly 3:
        // thinner or thicker ice doesn't count. Mark, box and chain levels are compared in the
        // same way.
        bool isTarget;
        if (code == 0) // a goal that the simulation doesn't know
            isTarget = false;
        else if (within(code, colorMinCondition, colorMaxCondition))
            isTarget = block == code || (block == color4GeneratorBlock && code == 4) ||
                       (block == color7GeneratorBlock && code == 7) || !(decorator & secondLevelDecorators);
        else if (within(code, iceConditionBase, iceConditionBase + maxIceLevel - 1))
            isTarget = (ground & iceBeginDecorator) >> iceBeginBase == code - iceConditionBase + 1;
        else if (within(code, duckConditionMin, duckConditionMax))
            isTarget = block == code;
        else if (within(code, markConditionMin, markConditionMax))
            isTarget = (decorator & markDecorator) >> markDecoratorBase == code - markConditionMin + 1;
        else if (within(code, bombMinCondition, bombMaxCondition))
            isTarget = block == code - bombMinCondition + coloredMin && decorator & bombDecorator;
        else if (within(code, boxMinCondition, boxMaxCondition))
            isTarget = (decorator & boxDecorator) >> boxBase == code - boxMinCondition + 1 ||
                       block == code - boxMinCondition + box1Block;
        else if (within(code, animalMinCondition, animalMaxCondition))
            isTarget = block == code - animalMinCondition + animalMin;
        else if (within(code, shieldMinCondition, shieldMaxCondition))
            isTarget = block == code - shieldMinCondition + shieldMin;
        else if (within(code, chainMinCondition, chainMaxCondition))
            isTarget = (decorator & chainDecorator) >> chainBase == code - chainMinCondition + 1;
        else
            return decidesTarget(board, cell, code);
        if (isTarget) return true;
    }
    return false;
}

// Gives the final answer for one goal: false here means that the goals behind it are not asked.
bool Simulation::decidesTarget(const GameState& board, int cell, int code) const {
    int block = board.blockType.cells[cell], decorator = board.blockDecorator.cells[cell];
    auto hasCarpet = [&](int cell) { return board.cellDecorator.cells[cell] & carpetDecorator; };
    if (within(code, fireworkBoxMinCondition, fireworkBoxMaxCondition))
        return block == code - fireworkBoxMinCondition + fireworkBoxBlockMin;
    switch (code) {
    case pearlCondition:
        return block == pearl;
    case barrelCondition:
        return block == barrel;
    // No cell is ever a target for this goal, and it still ends the walk over the goals.
    case bearCondition:
        return false;
    case fireflyCondition:
        return block == fireflyJarBlock;
    case bomb1Condition:
        return block == bomb1Block;
    case bomb2Condition:
        return block == bomb2Block;
    case bomb3Condition:
        return block == bomb3Block;
    case bomb4Condition:
        return block == bomb4Block;
    case emeraldCondition:
        return block == emeraldBlock;
    case multicolorCondition:
        return block == multicolorBlock;
    // The targets are the cells that the carpet can spread to next: on the board's cell set, still
    // bare, and beside at least one carpeted cell. A cell in the middle of a carpet is none, nor
    // is a bare one far from it.
    case carpetCondition:
        return cells_.has(cell) && !hasCarpet(cell) && std::ranges::any_of(neighbours.cells[cell], hasCarpet);
    case cherryCondition:
        return block == cherryBlock;
    case appleCondition:
        return block == appleBasketBlock;
    case iceBlockCondition:
        return decorator & iceBlockDecorator;
    case plagueCondition:
        return decorator & plagueDecorator;
    case statueCondition:
        return block == statueBlock;
    case crabCondition:
        return within(block, crabBlockMin, crabBlockMax);
    case lanternCondition:
        return within(block, lanternBlockMin, lanternBlockMax);
    case ivyCondition:
        return decorator & ivyDecorator;
    case bubbleCondition:
        return block == bubbleBlock;
    case conductCondition:
        return block == conductBlock;
    case surpriseCondition:
        return block == surpriseBlock;
    case rockCondition:
        return block == rockBlock;
    case fishCondition:
        return block == hedgehogFishBlock;
    case bossCondition:
        return block == bossBlock || block == bossBlockMain;
    case iceBucketCondition:
        return block == damageableIceGeneratorBlock;
    }
    // A new goal kind needs a case here or a branch in isTargetCell, or the search stops with this
    // error as soon as a cell reaches it.
    throw engine::Error("Unsupported condition type");
}

}
