#include "engine/base/Error.h"
#include "engine/base/Log.h"
#include "level/adaptive/simulation/Simulation.h"

namespace game::simulation {

static bool within(int code, int first, int last) { return code >= first && code <= last; }

bool Simulation::IsTargetCell(const GameState& board, int i, int j) const {
    if (onBoard(i, j)) return isTargetCell(board, i * NUM_COLS + j);
    engine::Log::info("GameState.IsTargetCell(i,j) Parameters is out of range");
    return false;
}

bool Simulation::HaveTargets(const GameState& board) const {
    return std::ranges::any_of(CellSet::all(), [&](int cell) { return isTargetCell(board, cell); });
}

// The first goals are of kinds that leave the answer to the next goal when the cell isn't theirs. All others decide at
// once, whatever goals follow.
bool Simulation::isTargetCell(const GameState& board, int cell) const {
    int block = board.blockType.cells[cell], decorator = board.blockDecorator.cells[cell];
    int ground = board.cellDecorator.cells[cell];
    for (int code : level_->winConditions) {
        bool isTarget;
        if (code == 0) // a goal that the simulation doesn't know
            isTarget = false;
        else if (within(code, COLOR_MIN_CONDITION, COLOR_MAX_CONDITION))
            isTarget = block == code || (block == COLOR4_GENERATOR_BLOCK && code == 4) ||
                       (block == COLOR7_GENERATOR_BLOCK && code == 7) ||
                       !(decorator & SECOND_LEVEL_DECORATORS);
        else if (within(code, ICE_CONDITION_BASE, ICE_CONDITION_BASE + MAX_ICE_LEVEL - 1))
            isTarget = (ground & ICE_BEGIN_DECORATOR) >> ICE_BEGIN_BASE == code - ICE_CONDITION_BASE + 1;
        else if (within(code, DUCK_CONDITION_MIN, DUCK_CONDITION_MAX))
            isTarget = block == code;
        else if (within(code, MARK_CONDITION_MIN, MARK_CONDITION_MAX))
            isTarget = (decorator & MARK_DECORATOR) >> MARK_DECORATOR_BASE == code - MARK_CONDITION_MIN + 1;
        else if (within(code, BOMB_MIN_CONDITION, BOMB_MAX_CONDITION))
            isTarget = block == code - BOMB_MIN_CONDITION + COLORED_MIN && decorator & BOMB_DECORATOR;
        else if (within(code, BOX_MIN_CONDITION, BOX_MAX_CONDITION))
            isTarget = (decorator & BOX_DECORATOR) >> BOX_BASE == code - BOX_MIN_CONDITION + 1 ||
                       block == code - BOX_MIN_CONDITION + BOX1_BLOCK;
        else if (within(code, ANIMAL_MIN_CONDITION, ANIMAL_MAX_CONDITION))
            isTarget = block == code - ANIMAL_MIN_CONDITION + ANIMAL_MIN;
        else if (within(code, SHIELD_MIN_CONDITION, SHIELD_MAX_CONDITION))
            isTarget = block == code - SHIELD_MIN_CONDITION + SHIELD_MIN;
        else if (within(code, CHAIN_MIN_CONDITION, CHAIN_MAX_CONDITION))
            isTarget = (decorator & CHAIN_DECORATOR) >> CHAIN_BASE == code - CHAIN_MIN_CONDITION + 1;
        else
            return decidesTarget(board, cell, code);
        if (isTarget) return true;
    }
    return false;
}

bool Simulation::decidesTarget(const GameState& board, int cell, int code) const {
    int block = board.blockType.cells[cell], decorator = board.blockDecorator.cells[cell];
    auto hasCarpet = [&](int cell) { return board.cellDecorator.cells[cell] & CARPET_DECORATOR; };
    if (within(code, FIREWORK_BOX_MIN_CONDITION, FIREWORK_BOX_MAX_CONDITION))
        return block == code - FIREWORK_BOX_MIN_CONDITION + FIREWORK_BOX_BLOCK_MIN;
    switch (code) {
    case PEARL_CONDITION:
        return block == PEARL;
    case BARREL_CONDITION:
        return block == BARREL;
    case BEAR_CONDITION:
        return false;
    case FIREFLY_CONDITION:
        return block == FIREFLY_JAR_BLOCK;
    case BOMB1_CONDITION:
        return block == BOMB1_BLOCK;
    case BOMB2_CONDITION:
        return block == BOMB2_BLOCK;
    case BOMB3_CONDITION:
        return block == BOMB3_BLOCK;
    case BOMB4_CONDITION:
        return block == BOMB4_BLOCK;
    case EMERALD_CONDITION:
        return block == EMERALD_BLOCK;
    case MULTICOLOR_CONDITION:
        return block == MULTICOLOR_BLOCK;
    case CARPET_CONDITION:
        return cells_.has(cell) && !hasCarpet(cell) && std::ranges::any_of(neighbours.cells[cell], hasCarpet);
    case CHERRY_CONDITION:
        return block == CHERRY_BLOCK;
    case APPLE_CONDITION:
        return block == APPLE_BASKET_BLOCK;
    case ICE_BLOCK_CONDITION:
        return decorator & ICE_BLOCK_DECORATOR;
    case PLAGUE_CONDITION:
        return decorator & PLAGUE_DECORATOR;
    case STATUE_CONDITION:
        return block == STATUE_BLOCK;
    case CRAB_CONDITION:
        return within(block, CRAB_BLOCK_MIN, CRAB_BLOCK_MAX);
    case LANTERN_CONDITION:
        return within(block, LANTERN_BLOCK_MIN, LANTERN_BLOCK_MAX);
    case IVY_CONDITION:
        return decorator & IVY_DECORATOR;
    case BUBBLE_CONDITION:
        return block == BUBBLE_BLOCK;
    case CONDUCT_CONDITION:
        return block == CONDUCT_BLOCK;
    }
    throw engine::Error("Unsupported condition type");
}

}
