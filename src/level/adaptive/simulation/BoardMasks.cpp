#include "level/adaptive/simulation/BoardMasks.h"

namespace game::simulation {

namespace {

enum Kind : uint8_t { None, Special = COLORED_MAX + 1, Duck, Fixed, KINDS };

constexpr std::array<uint8_t, 256> kinds = [] {
    std::array<uint8_t, 256> kinds{};
    for (int block = 1; block < 256; ++block)
        kinds[block] = isColor(block) ? block : isSpecial(block) ? Special : isDuck(block) ? Duck : Fixed;
    return kinds;
}();

}

CellSet cellsWith(const GameState& board, int decorators) {
    uint64_t cells[2] = {};
    for (int cell = 0; cell < NUM_CELLS; ++cell)
        cells[cell / 64] |= uint64_t((board.blockDecorator.cells[cell] & decorators) != 0) << cell % 64;
    return CellSet(cells[0], cells[1]);
}

BoardMasks::BoardMasks(const GameState& board) {
    uint64_t blocks[KINDS][2] = {}, decorators[2] = {};
    for (int half = 0; half < 2; ++half)
        for (int cell = half * 64, bit = 0; bit < 64 && cell < NUM_CELLS; ++cell, ++bit) {
            blocks[kinds[board.blockType.cells[cell]]][half] |= 1ull << bit;
            decorators[half] |= uint64_t(board.blockDecorator.cells[cell] != 0) << bit;
        }
    auto cells = [&](int kind) { return CellSet(blocks[kind][0], blocks[kind][1]); };
    for (int color = COLORED_MIN; color <= COLORED_MAX; ++color) colors[color] = cells(color);
    specials = cells(Special);
    ducks = cells(Duck);
    fixed = cells(Fixed);
    decorated = CellSet(decorators[0], decorators[1]);

    for (int cell : decorated) {
        int decorator = board.blockDecorator.cells[cell];
        if (!(decorator & UNSWAPPABLE_DECORATORS)) continue;
        unswappable.add(cell);
        if (decorator & IMMOBILE_DECORATORS) immobile.add(cell);
        if (decorator & UNMATCHABLE_DECORATORS) unmatchable.add(cell);
    }
}

CellSet BoardMasks::matchable() const {
    return std::accumulate(colors.begin(), colors.end(), specials, std::bit_or());
}

}
