#include "engine/base/Error.h"
#include "level/adaptive/simulation/BoardMasks.h"
#include "level/adaptive/simulation/Simulation.h"

namespace game::simulation {

bool Simulation::ProcessMovingElements(GameState& board) {
    ProcessVortexes(board);
    ProcessTornados(board);
    if (!board.lastBlowPlagueDamaged) ProcessPlague(board);
    return ProcessBombs(board);
}

// A vortex with several colours always changes its block.
void Simulation::ProcessVortexes(GameState& board) {
    for (int cell : cellsWith(board, COLOR_DECORATOR)) {
        uint8_t& block = board.blockType.cells[cell];
        unsigned colors = board.blockDecorator.cells[cell] >> COLOR_BASE & 127; // one bit each
        if (int count = std::popcount(colors); count > 1) {
            if (isColor(block)) colors &= ~(1u << (block - COLORED_MIN));
            for (int skipped = random_.range(0, count - 1); skipped > 0; --skipped) colors &= colors - 1;
        }
        block = COLORED_MIN + std::countr_zero(colors);
    }
}

void Simulation::ProcessTornados(GameState& board) {
    for (int cell : cellsWith(board, WRECKAGE_AFTER_TORNADO_DECORATOR))
        board.blockDecorator.cells[cell] &= ~WRECKAGE_AFTER_TORNADO_DECORATOR;
    CellSet tornados = cellsWith(board, TORNADO_DECORATOR);
    if (!tornados) return;

    std::array<uint8_t, NUM_CELLS> places;
    int count = 0, lifted = 0;
    for (int cell : CellSet::all())
        if (isColor(board.blockType.cells[cell]) && !(board.blockDecorator.cells[cell] & ~MARK_DECORATOR))
            places[count++] = cell;
    shuffle({places.data(), places.data() + count});
    for (int cell : tornados) {
        if (lifted++ == count) throw engine::Error("No room to move tornado");
        board.blockDecorator.cells[cell] ^= TORNADO_DECORATOR | WRECKAGE_AFTER_TORNADO_DECORATOR;
    }
    for (int cell : std::span(places).first(lifted)) board.blockDecorator.cells[cell] |= TORNADO_DECORATOR;
}

void Simulation::ProcessPlague(GameState& board) {
    constexpr int resistant = BOX_DECORATOR | CHAIN_DECORATOR | SEAHORSE_DECORATOR | TORNADO_DECORATOR |
                              WRECKAGE_AFTER_TORNADO_DECORATOR;
    CellSet places;
    for (int cell : cellsWith(board, PLAGUE_DECORATOR))
        for (int next : neighbours.cells[cell])
            if (cells_.has(next) && movableType[board.blockType.cells[next]] &&
                !(board.blockDecorator.cells[next] & resistant))
                places.add(next);
    if (places) board.blockDecorator.cells[places.at(random_.range(0, places.size()))] |= PLAGUE_DECORATOR;
}

// The bombs after one that runs out don't count down any more.
bool Simulation::ProcessBombs(GameState& board) const {
    return std::ranges::any_of(cellsWith(board, BOMB_DECORATOR),
                               [&](int cell) { return --board.movesToAction.cells[cell] == 0; });
}

}
