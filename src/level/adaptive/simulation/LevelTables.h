// What all simulated boards of a level share. It is filled once and never changed afterwards, so searches on any number
// of threads may read it.
#pragma once

#include "level/adaptive/simulation/CellSet.h"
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

struct LevelTables {
    // The goals: what is wanted (see the conditions in Codes.h) and how much of it.
    std::vector<uint8_t> winConditions;
    std::vector<int> winConditionDenominator;
    // The goal that each condition serves: its own, unless one goal collects several kinds.
    std::array<uint8_t, 256> countsAs = [] {
        std::array<uint8_t, 256> own;
        std::iota(own.begin(), own.end(), uint8_t(0));
        return own;
    }();
    bool haveCarpetCondition = false; // destroyed blocks may lay carpet

    CellTable<uint8_t> cellType;

    // gravityDirections: where a cell's block falls. gravityFallDirections: the step to the cell that feeds this one,
    // negative when none does. Both index gravityToFallDir.
    CellTable<int> gravityDirections, gravityFallDirections;
    std::vector<intVec2> startPositions;                // the lowest cell of each chain of feeding cells
    std::vector<std::pair<intVec2, intVec2>> teleports; // from, to: the first feeds no other cell
    CellSet generators; // new blocks enter here, so nothing slides into what is below
    CellSet exits;      // where ducks leave; none: the lowest cell of each column

    // Bit d: a wall parts the cell from neighbour d. It stops swaps and falls.
    CellTable<uint8_t> cellBlockedDirections;
};

}
