/*
 * Lets a copy of the board fall once, with provisional blocks entering, and notes for each where
 * it entered and where it came to rest. A refill then copies that settled board and draws new
 * blocks for the noted places alone. Drops and entries share their index, which is how a chosen
 * refill is turned back into queues for the generators.
 */
#include "level/adaptive/search/GameStateGenerator.h"

namespace game::simulation {

GameStateGenerator::GameStateGenerator(Simulation& simulation, const GeneratorMap& generators,
                                       const GameState& source)
    : generators_(generators), settled_(source.clone()) {
    // Blocks carry their number in the counter that falls with them: first those that are there, by their cells.
    auto& numbers = settled_.movesToAction.cells;
    for (int cell = 0; cell < numCells; ++cell) numbers[cell] = settled_.blockType.cells[cell] ? cell + 1 : 0;
    simulation.collapse(settled_, [&](int cell) {
        // The cap keeps the numbers given here at or below 2 * numCells.
        if (entries_.size() >= numCells) return;
        entries_.push_back({uint8_t(cell), 0});
        // The colour is provisional: it fills the cell while things fall, and the last loop clears
        // it.
        settled_.blockType.cells[cell] = coloredMin;
        numbers[cell] = uint8_t(numCells + entries_.size());
    });
    // Turns the numbers back: 13 means that the block of cell 12 came here and gets its old
    // counter again, numCells + 2 that the second entry rests here.
    for (int cell = 0; cell < numCells; ++cell) {
        int number = numbers[cell];
        if (!settled_.blockType.cells[cell] || number > numCells) numbers[cell] = 0;
        if (number > numCells)
            entries_[size_t(number - numCells - 1)].to = uint8_t(cell);
        else if (number && settled_.blockType.cells[cell])
            numbers[cell] = source.movesToAction.cells[number - 1];
    }
    // What enters by rules that the search doesn't know stands there as something that never matches.
    for (auto& entry : entries_) {
        auto& generator = generators_.cells[entry.from];
        settled_.blockType.cells[entry.to] = generator ? noBlock : wallBlock;
        if (!generator) continue;
        for (auto& block : generator->possibleBlocks())
            if (isColor(block.code)) expected_[block.code] += block.probability;
    }
}

ColourBalance::Colours GameStateGenerator::colours(const Drops& drops) {
    ColourBalance::Colours colours{};
    for (auto& drop : drops)
        if (isColor(drop.code)) ++colours[drop.code];
    return colours;
}

void GameStateGenerator::generateGameState(GameState& board, Drops& drops, engine::Random& random) const {
    board = settled_;
    drops.clear();
    // Each draw is given the blocks placed before it, so the order of the entries matters.
    for (auto& entry : entries_) {
        auto& generator = generators_.cells[entry.from];
        if (!generator) {
            // Nothing is drawn here, but an empty drop keeps the indices in step with the entries.
            drops.emplace_back();
            continue;
        }
        auto& drop = drops.emplace_back(generator->generateBlock(board.blockType, random));
        board.blockType.cells[entry.to] = drop.code;
        board.blockDecorator.cells[entry.to] = drop.covers;
    }
}

GenerationQueues GameStateGenerator::queues(const Drops& drops) const {
    GenerationQueues queues;
    for (size_t i = 0; i < drops.size(); ++i)
        if (drops[i].code)
            queues.add(entries_[i].from / numCols, entries_[i].from % numCols, drops[i].block,
                       drops[i].decorator);
    return queues;
}

}
