#pragma once

#include "level/adaptive/simulation/Codes.h"

namespace game::simulation {

// How much a search values what it sees on a board. Each search sets its own.
struct Weights {
    // Bonus blocks, and obstacles
    float MULTICOLOR_ADD = 0.01f;
    float WAVE_ADD = 0.004f; // a colour block with a bonus
    float B1_ADD = 0.001f, B2_ADD = 0.002f, B3_ADD = 0.004f, B4_ADD = 0.008f;
    float PLAGUE_PENALTY = 0, BOX_PENALTY = 0, BOMB_PENALTY = 0;

    // What a goal may still gain
    float DUCK_SUM_BASE = 1, DUCK_SUM_DENOMINATOR = 100;
    float MARK_CONDITION_NO_MATCH = 0.1f, MARK_CONDITION_POSSIBLE_MATCH = 0.8f;
    float COLOR_CONDITION_NO_MATCH = 0.1f, COLOR_CONDITION_POSSIBLE_MATCH = 0.8f;
    float ICE_CONDITION_MATCH = 0.8f, ICE_CONDITION_BOSS = -0.3f, ICE_CONDITION_UNMOVABLE = -0.4f;

    // What a move earns by its hits, on and around the cells that serve a goal: a ray in each direction starts with
    // this value and changes it from cell to cell.
    std::array<float, 4> DAMAGE_CELL_BONUS_START = {0.001f, 0.001f, 0.001f, 0.001f};
    std::array<float, 4> DAMAGE_CELL_BONUS_DELTA = {-0.0001f, -0.0005f, -0.0005f, -0.0005f};
    float TARGET_DAMAGE_BONUS = 0.005f, BEAR_DAMAGE_BONUS = 0.05f;

    // Of a multicolour or bomb block, 0 for all others.
    float ofSpecial(int block) const {
        switch (block) {
        case MULTICOLOR_BLOCK:
            return MULTICOLOR_ADD;
        case BOMB1_BLOCK:
            return B1_ADD;
        case BOMB2_BLOCK:
            return B2_ADD;
        case BOMB3_BLOCK:
            return B3_ADD;
        case BOMB4_BLOCK:
            return B4_ADD;
        default:
            return 0;
        }
    }
};

}
