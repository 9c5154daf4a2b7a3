/*
 * Sorts the cells of a board into bit sets, by the kind of block and by what its decorators
 * forbid. A constant table gives the kind for each block code, and the constructor fills the sets
 * with it. `swap` then keeps them right for an exchange of two cells without reading the board
 * again.
 */
#include "level/adaptive/simulation/BoardMasks.h"

namespace game::simulation {

namespace {

// A colour is its own kind number, so the other kinds start after `coloredMax`.
enum Kind : uint8_t { None, Special = coloredMax + 1, Faller, Fixed, KINDS };

constexpr std::array<uint8_t, 256> kinds = [] {
    std::array<uint8_t, 256> kinds{};
    for (int block = 1; block < 256; ++block)
        kinds[block] = isColor(block)       ? block
                       : isSpecial(block)   ? Special
                       : movableType[block] ? Faller
                                            : Fixed;
    return kinds;
}();

}

CellSet cellsWith(const GameState& board, int decorators) {
    auto& all = board.blockDecorator.cells;
    // All decorators joined show at once whether any cell has one of the bits; if not, no set is
    // built.
    if (!(std::accumulate(all.begin(), all.end(), 0, std::bit_or()) & decorators)) return {};
    return CellSet::where([&](int cell) { return all[cell] & decorators; });
}

BoardMasks::BoardMasks(const GameState& board) {
    uint64_t blocks[KINDS][2] = {};
    // Cell 70 becomes bit 6 of the second half.
    for (int half = 0; half < 2; ++half)
        for (int cell = half * 64, bit = 0; bit < 64 && cell < numCells; ++cell, ++bit)
            blocks[kinds[board.blockType.cells[cell]]][half] |= 1ull << bit;
    auto cells = [&](int kind) { return CellSet(blocks[kind][0], blocks[kind][1]); };
    for (int color = coloredMin; color <= coloredMax; ++color) colors[color] = cells(color);
    specials = cells(Special);
    fallers = cells(Faller);
    fixed = cells(Fixed);
    decorated = CellSet::where([&](int cell) { return board.blockDecorator.cells[cell]; });

    for (int cell : decorated) {
        int decorator = board.blockDecorator.cells[cell];
        // A bit that makes a block immobile or unmatchable has to be in `unswappableDecorators`
        // too, or it is passed over here.
        if (!(decorator & unswappableDecorators)) continue;
        unswappable.add(cell);
        if (decorator & immobileDecorators) immobile.add(cell);
        if (decorator & unmatchableDecorators) unmatchable.add(cell);
    }
}

void BoardMasks::swap(int a, int b) {
    CellSet both;
    both.add(a);
    both.add(b);
    auto swapIn = [&](CellSet& cells) {
        // A set with both cells or neither stays as it is. With only `a` in it, the union less `a`
        // leaves `b`.
        if (cells.has(a) != cells.has(b)) cells = (cells | both) - (cells & both);
    };
    for (CellSet& color : colors) swapIn(color);
    for (CellSet* cells : {&specials, &fallers, &fixed, &decorated, &unmatchable, &immobile, &unswappable})
        swapIn(*cells);
}

CellSet BoardMasks::matchable() const {
    return std::accumulate(colors.begin(), colors.end(), specials, std::bit_or());
}

}
