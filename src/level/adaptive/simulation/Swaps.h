// Swaps by direction: the cells whose block is swapped that way.
#pragma once

#include "level/adaptive/simulation/BoardMasks.h"

namespace game::simulation {

// Tries every swap of two neighbours at once. `movers` are the cells whose blocks may be swapped.

using Swaps = std::array<CellSet, 4>;

// Those that put a block into a line of three or more of its kind; any equal blocks make a line, also ducks.
Swaps matchingSwaps(const GameState& board, const BoardMasks& masks, CellSet movers);
Swaps comboSwaps(const BoardMasks& masks, CellSet movers); // those with a multicolour or a bomb block
bool haveSwaps(const GameState& board, const BoardMasks& masks, CellSet movers); // any of either

// What the matching swaps put in line.
struct PossibleMatches {
    CellSet blocks; // blocks that are moved into a line, or stand in a column that is completed
    CellSet cells;  // cells of such lines
};
PossibleMatches possibleMatches(const GameState& board, const BoardMasks& masks, CellSet movers);

}
