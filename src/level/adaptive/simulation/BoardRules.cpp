/*
 * Lets what acts by itself on the board take its step: vortexes recolour blocks, tornados move,
 * plague may spread and bombs count down. `processMovingElements` runs them in this order on the
 * same board, so plague meets the tornados where they have just landed. Its result tells whether a
 * bomb has run out.
 */
#include "engine/base/Error.h"
#include "level/adaptive/simulation/BoardMasks.h"
#include "level/adaptive/simulation/Simulation.h"

namespace game::simulation {

bool Simulation::processMovingElements(GameState& board) {
    processVortexes(board);
    processTornados(board);
    if (!board.lastBlowPlagueDamaged) processPlague(board);
    return processBombs(board);
}

// A vortex with several colours always changes its block.
void Simulation::processVortexes(GameState& board) {
    for (int cell : cellsWith(board, colorDecorator)) {
        uint8_t& block = board.blockType.cells[cell];
        unsigned colors = board.blockDecorator.cells[cell] >> colorBase & 127; // one bit each
        if (int count = std::popcount(colors); count > 1) {
            if (isColor(block)) colors &= ~(1u << (block - coloredMin));
            // Each skip clears the lowest bit left. Bits 0, 2 and 5 on a block with the colour of
            // bit 2 leave 0 and 5; one skip clears 0, and the block becomes `coloredMin` + 5.
            for (int skipped = random_.range(0, count - 1); skipped > 0; --skipped) colors &= colors - 1;
        }
        block = coloredMin + std::countr_zero(colors);
    }
}

void Simulation::processTornados(GameState& board) {
    // Old wreckage goes first: its cells can then be landed on again, and the `^=` below sets the
    // bit only where it is off.
    for (int cell : cellsWith(board, wreckageAfterTornadoDecorator))
        board.blockDecorator.cells[cell] &= ~wreckageAfterTornadoDecorator;
    CellSet tornados = cellsWith(board, tornadoDecorator);
    if (!tornados) return;

    std::array<uint8_t, numCells> places;
    int count = 0, lifted = 0;
    for (int cell : CellSet::all())
        if (isColor(board.blockType.cells[cell]) && !(board.blockDecorator.cells[cell] & ~markDecorator))
            places[count++] = cell;
    shuffle({places.data(), places.data() + count});
    for (int cell : tornados) {
        // Each tornado needs a place of its own: with two places, the third one throws.
        if (lifted++ == count) throw engine::Error("No room to move tornado");
        board.blockDecorator.cells[cell] ^= tornadoDecorator | wreckageAfterTornadoDecorator;
    }
    // The places were listed while the tornados still stood, so none lands where one has just been
    // lifted.
    for (int cell : std::span(places).first(lifted)) board.blockDecorator.cells[cell] |= tornadoDecorator;
}

void Simulation::processPlague(GameState& board) {
    constexpr int resistant =
        boxDecorator | chainDecorator | seahorseDecorator | tornadoDecorator | wreckageAfterTornadoDecorator;
    // As a set, it holds a cell beside two plagued ones only once, so that cell is no likelier to
    // be picked.
    CellSet places;
    for (int cell : cellsWith(board, plagueDecorator))
        for (int next : neighbours.cells[cell])
            if (cells_.has(next) && movableType[board.blockType.cells[next]] &&
                !(board.blockDecorator.cells[next] & resistant))
                places.add(next);
    if (places) board.blockDecorator.cells[places.at(random_.range(0, places.size()))] |= plagueDecorator;
}

// The bombs after one that runs out don't count down any more.
bool Simulation::processBombs(GameState& board) const {
    return std::ranges::any_of(cellsWith(board, bombDecorator),
                               [&](int cell) { return --board.movesToAction.cells[cell] == 0; });
}

}
