// How much a search values what it sees on a board. Each search sets its own.
#pragma once

#include "level/adaptive/simulation/Codes.h"

namespace game::simulation {

struct Weights {
    // Bonus blocks, and obstacles
    float multicolorAdd = 0.01f;
    float waveAdd = 0.004f; // a colour block with a bonus
    float b1Add = 0.001f, b2Add = 0.002f, b3Add = 0.004f, b4Add = 0.008f;
    float plaguePenalty = 0, boxPenalty = 0, bombPenalty = 0;

    // What a goal may still gain
    float duckSumBase = 1, duckSumDenominator = 100;
    float markConditionNoMatch = 0.1f, markConditionPossibleMatch = 0.8f;
    float colorConditionNoMatch = 0.1f, colorConditionPossibleMatch = 0.8f;
    float iceConditionMatch = 0.8f, iceConditionBoss = -0.3f, iceConditionUnmovable = -0.4f;

    // What a move earns by its hits, on and around the cells that serve a goal: a ray in each direction starts with
    // this value and changes it from cell to cell.
    std::array<float, 4> damageCellBonusStart = {0.001f, 0.001f, 0.001f, 0.001f};
    std::array<float, 4> damageCellBonusDelta = {-0.0001f, -0.0005f, -0.0005f, -0.0005f};
    float targetDamageBonus = 0.005f, bearDamageBonus = 0.05f;

    // Of a multicolour or bomb block, 0 for all others.
    float ofSpecial(int block) const {
        switch (block) {
        case multicolorBlock:
            return multicolorAdd;
        case bomb1Block:
            return b1Add;
        case bomb2Block:
            return b2Add;
        case bomb3Block:
            return b3Add;
        case bomb4Block:
            return b4Add;
        default:
            return 0;
        }
    }
};

}
