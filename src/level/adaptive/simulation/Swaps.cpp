#include "level/adaptive/simulation/Swaps.h"

namespace game::simulation {

namespace {

// The blocks of one kind, and the cells where one more would complete a line.
struct Kind {
    CellSet blocks;
    CellSet two[4]; // the next two cells in a direction are of the kind
    CellSet column, row;

    explicit Kind(CellSet blocks) : blocks(blocks) {
        CellSet one[4];
        forEachDirection([&](auto d) {
            one[d] = blocks.moved(opposite(d));
            two[d] = one[d] & one[d].moved(opposite(d));
        });
        column = two[DIRECTION_UP] | two[DIRECTION_DOWN] | (one[DIRECTION_UP] & one[DIRECTION_DOWN]);
        row = two[DIRECTION_LEFT] | two[DIRECTION_RIGHT] | (one[DIRECTION_LEFT] & one[DIRECTION_RIGHT]);
    }
};

// Where blocks of one kind stand in line after a swap in one direction.
struct Matches {
    CellSet column, row;
    CellSet fresh; // places that held another kind before, which is now where the block came from

    template<int direction> static Matches after(const Kind& kind, CellSet movers, Direction<direction> d) {
        CellSet places = (kind.blocks & movers).moved(d) & movers;
        Matches matches{places & kind.column, places & kind.row, places - kind.blocks};
        CellSet& along = d.isVertical ? matches.column : matches.row;
        along = (along - matches.fresh) | (matches.fresh & kind.two[d]);
        return matches;
    }
    CellSet any() const { return column | row; }
};

// Calls `visit` with the cells of each kind of which there are enough for a line, until it returns false.
template<class Visit> void forEachKind(const GameState& board, const BoardMasks& masks, Visit visit) {
    auto isEnough = [&](CellSet cells) { return cells.size() >= 3; };
    for (CellSet color : masks.colors)
        if (isEnough(color - masks.unmatchable) && !visit(Kind(color - masks.unmatchable))) return;
    for (CellSet left = (masks.specials | masks.ducks) - masks.unmatchable; isEnough(left);) {
        CellSet same;
        for (int cell : left)
            if (board.blockType.cells[cell] == board.blockType.cells[left.first()]) same.add(cell);
        if (isEnough(same) && !visit(Kind(same))) return;
        left -= same;
    }
}

}

Swaps matchingSwaps(const GameState& board, const BoardMasks& masks, CellSet movers) {
    Swaps swaps;
    forEachKind(board, masks, [&](const Kind& kind) {
        forEachDirection(
            [&](auto d) { swaps[d] |= Matches::after(kind, movers, d).any().moved(opposite(d)); });
        return true;
    });
    return swaps;
}

Swaps comboSwaps(const BoardMasks& masks, CellSet movers) {
    Swaps swaps;
    forEachDirection([&](auto d) {
        swaps[d] = movers & movers.moved(opposite(d)) & (masks.specials | masks.specials.moved(opposite(d)));
    });
    return swaps;
}

bool haveSwaps(const GameState& board, const BoardMasks& masks, CellSet movers) {
    CellSet found;
    for (CellSet combos : comboSwaps(masks, movers)) found |= combos;
    forEachKind(board, masks, [&](const Kind& kind) {
        if (!found) forEachDirection([&](auto d) { found |= Matches::after(kind, movers, d).any(); });
        return !found;
    });
    return bool(found);
}

PossibleMatches possibleMatches(const GameState& board, const BoardMasks& masks, CellSet movers) {
    PossibleMatches possible;
    forEachKind(board, masks, [&](const Kind& kind) {
        forEachDirection([&](auto swapped) {
            Matches matches = Matches::after(kind, movers, swapped);
            if (!matches.any()) return;
            possible.blocks |= matches.any().moved(opposite(swapped));
            possible.cells |= matches.any();
            forEachDirection([&](auto d) { // along the lines, but not back to where the block came from
                CellSet line = d.isVertical ? matches.column : matches.row;
                if (d == opposite(swapped)) line -= matches.fresh;
                while ((line = line.moved(d) & kind.blocks)) {
                    possible.cells |= line;
                    if (d.isVertical) possible.blocks |= line;
                }
            });
        });
        return true;
    });
    return possible;
}

}
