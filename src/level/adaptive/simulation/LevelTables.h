#pragma once

#include "level/adaptive/simulation/CellTable.h"

namespace game::simulation {

struct intVec2 {
    int c = 0, r = 0; // column, row

    friend constexpr intVec2 operator+(intVec2 a, intVec2 b) { return {a.c + b.c, a.r + b.r}; }
    friend constexpr bool operator==(intVec2, intVec2) = default;
};

// Steps by gravity direction, and two diagonal steps for each (entries 2d and 2d + 1).
inline constexpr intVec2 gravityToFallDir[] = {{0, -1}, {-1, 0}, {0, 1}, {1, 0}};
inline constexpr intVec2 gravityToDiagonalFallDir[] = {{1, -1}, {-1, -1}, {-1, 1}, {-1, -1},
                                                       {1, 1},  {-1, 1},  {1, 1},  {1, -1}};

// What all simulated boards of a level share. It is filled once and never changed afterwards, so searches on any number
// of threads may read it.
struct LevelTables {
    // The goals: what is wanted (see the conditions in Codes.h) and how much of it.
    std::vector<uint8_t> winConditions;
    std::vector<int> winConditionDenominator;
    bool haveCarpetCondition = false; // destroyed blocks may lay carpet

    CellTable<uint8_t> cellType;

    // gravityDirections: where a cell's block falls. gravityFallDirections: the step to the cell that feeds this one,
    // negative when none does. Both index gravityToFallDir.
    CellTable<int> gravityDirections, gravityFallDirections;
    std::vector<intVec2> startPositions; // the lowest cell of each chain of feeding cells

    // Bit d: a wall keeps the player from swapping towards neighbour d.
    CellTable<uint8_t> cellBlockedDirections;
};

}
