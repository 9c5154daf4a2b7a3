// A board read as sets of cells, so that lines and swaps are found for all cells at once.
#pragma once

#include "level/adaptive/simulation/CellSet.h"
#include "level/adaptive/simulation/GameState.h"

namespace game::simulation {

CellSet cellsWith(const GameState& board, int decorators); // with any of these bits of blockDecorator

struct BoardMasks {
    // Blocks by kind, whatever is on them
    std::array<CellSet, coloredMax + 1> colors; // [0] is empty
    CellSet specials;                           // multicolours and bomb blocks
    CellSet fallers;                            // all others that fall, such as ducks
    CellSet fixed;                              // all that never falls

    // Decorators
    CellSet decorated; // any
    CellSet unmatchable, immobile, unswappable;

    explicit BoardMasks(const GameState& board);
    void swap(int a, int b); // what stands on these cells has changed places

    CellSet matchable() const; // blocks that the player can swap
    CellSet movable() const { return matchable() | fallers; }
};

}
