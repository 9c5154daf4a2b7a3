#include "level/adaptive/simulation/Swaps.h"

namespace game::simulation {

namespace {

// Where blocks of one kind stand in line after a swap in one direction.
struct Matches {
    CellSet column, row;
    CellSet fresh; // places that held another kind before, which is now where the block came from

    CellSet any() const { return column | row; }
};

// The blocks of one kind, and the cells where one more would complete a line.
struct SwapKind {
    CellSet blocks;
    std::array<CellSet, 4> two; // the next two cells in a direction are of the kind
    CellSet column, row;

    SwapKind(CellSet blocks) : blocks(blocks) {
        std::array<CellSet, 4> one;
        forEachDirection([&](auto d) {
            one[d] = blocks.moved(opposite(d));
            two[d] = one[d] & one[d].moved(opposite(d));
        });
        column = two[up] | two[down] | (one[up] & one[down]);
        row = two[left] | two[right] | (one[left] & one[right]);
    }

    Matches after(auto d, CellSet movers) const {
        CellSet places = (blocks & movers).moved(d) & movers;
        Matches matches{places & column, places & row, places - blocks};
        CellSet& along = d.isVertical ? matches.column : matches.row;
        along = (along - matches.fresh) | (matches.fresh & two[d]);
        return matches;
    }
};

// The cells of each kind of block that can make a line.
class Kinds {
public:
    Kinds(const GameState& board, const BoardMasks& masks) {
        for (CellSet color : masks.colors) add(color - masks.unmatchable);
        for (CellSet left = (masks.specials | masks.fallers) - masks.unmatchable; left;) {
            int kind = board.blockType.cells[left.first()];
            CellSet same;
            for (int cell : left)
                if (board.blockType.cells[cell] == kind) same.add(cell);
            left -= same;
            if (same.size() >= 3) add(same);
        }
    }
    const CellSet* begin() const { return kinds_; }
    const CellSet* end() const { return kinds_ + size_; }

private:
    void add(CellSet cells) {
        if (cells) kinds_[size_++] = cells;
    }

    CellSet kinds_[coloredMax + numCells / 3];
    int size_ = 0;
};

}

Swaps matchingSwaps(const GameState& board, const BoardMasks& masks, CellSet movers) {
    Swaps swaps;
    for (SwapKind kind : Kinds(board, masks))
        forEachDirection([&](auto d) { swaps[d] |= kind.after(d, movers).any().moved(opposite(d)); });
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
    if (found) return true;
    for (SwapKind kind : Kinds(board, masks)) {
        forEachDirection([&](auto d) { found |= kind.after(d, movers).any(); });
        if (found) return true;
    }
    return false;
}

PossibleMatches possibleMatches(const GameState& board, const BoardMasks& masks, CellSet movers) {
    PossibleMatches possible;
    for (SwapKind kind : Kinds(board, masks)) {
        // Where completed lines go on from, in each direction; not back to where a block came from.
        std::array<CellSet, 4> lines;
        forEachDirection([&](auto d) {
            Matches matches = kind.after(d, movers);
            possible.blocks |= matches.any().moved(opposite(d));
            possible.cells |= matches.any();
            forEachDirection([&](auto along) {
                CellSet ends = along.isVertical ? matches.column : matches.row;
                lines[along] |= along == opposite(d) ? ends - matches.fresh : ends;
            });
        });
        forEachDirection([&](auto along) {
            for (CellSet line = lines[along]; (line = line.moved(along) & kind.blocks);) {
                possible.cells |= line;
                if (along.isVertical) possible.blocks |= line;
            }
        });
    }
    return possible;
}

}
