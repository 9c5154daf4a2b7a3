/*
 * Plays each swap that a board offers and rates what it brings the goals: the progress itself,
 * plus small shares for obstacles worn down, cables brought nearer to lamps, new bonuses and
 * hourglasses gone. `gains` tallies the board with `sides`, tallies it again after each swap and
 * counts the difference. The best swaps are averaged, and the worth of what already stands on the
 * board is added.
 */
#include "level/adaptive/search/NextSwaps.h"

#include "level/adaptive/simulation/Swaps.h"

namespace game::simulation {

namespace {

// So many hits the covers of a block still take.
int layers(int covers) {
    // A masked field shifted down is a number of layers, while the covers in the last line count
    // one hit per bit. Two box layers with plague on them take 3 hits.
    return ((covers & boxDecorator) >> boxBase) + ((covers & chainDecorator) >> chainBase) +
           ((covers & iceBlockDecorator) >> iceBlockDecoratorBase) +
           ((covers & ivyDecorator) >> ivyDecoratorBase) +
           std::popcount(unsigned(covers & (plagueDecorator | webDecorator | earthDecorator)));
}

// So many hits a cell still takes until plain blocks fall there.
int hitsLeft(const GameState& board, int cell) {
    int hits = board.cellDecorator.cells[cell] & iceCurrentDecorator, block = board.blockType.cells[cell];
    if (int covers = board.blockDecorator.cells[cell]) hits += layers(covers);
    // A block that is neither colour, special, wall nor duck takes hits of its own, at least one
    // even where its counter is 0.
    if (block > coloredMax && !isSpecial(block) && block != wallBlock && !isDuck(block))
        hits += std::max<int>(1, board.movesToAction.cells[cell]);
    return hits;
}

// In small bombs
float worthOfBonus(int block) {
    // The bomb two codes after `bomb1Block` counts 1 + 0.5 * 2 = 2.
    return block == multicolorBlock ? 4 : isBombBlock(block) ? 1 + 0.5f * float(block - bomb1Block) : 0;
}

// From each lamp to the nearest cable.
int stepsToLamps(const Simulation& simulation, const GameState& board) {
    if (!std::ranges::count(simulation.level().winConditions, conductCondition)) return 0;
    CellSet reached =
        CellSet::where([&](int cell) { return board.cellDecorator.cells[cell] & cableDecorator; });
    CellSet lamps = CellSet::where([&](int cell) { return board.blockType.cells[cell] == conductBlock; });
    int steps = 0;
    // Each turn adds one for every lamp not reached yet, so a lamp 3 steps away adds 3 in all.
    // Without a cable the loop doesn't start and the result is 0.
    for (lamps -= reached; lamps && reached; lamps -= reached) {
        steps += lamps.size();
        // All directions move this copy. Otherwise the growth in one direction would feed the
        // next, and a turn would reach further than one step.
        CellSet before = reached;
        forEachDirection([&](auto direction) { reached |= before.moved(direction); });
    }
    return steps;
}

// How many matches are near what has to go: those beside it count whole, up to three steps away less.
float nearness(CellSet matches, CellSet obstacles) {
    float sum = 0;
    for (int distance = 1; distance <= 3; ++distance) {
        CellSet around = obstacles;
        forEachDirection([&](auto direction) { around |= obstacles.moved(direction); });
        sum += float((matches & around).size()) / float(distance);
        // A match cell counts once, at its shortest distance: cells 1, 2 and 3 steps away give 1 +
        // 0.5 + 0.33.
        matches -= around;
        obstacles = around;
    }
    return sum;
}

}

NextSwaps::Sides NextSwaps::sides(const Simulation& simulation, const GameState& board, CellSet cells) {
    Sides sides{.cables = stepsToLamps(simulation, board)};
    for (int cell : cells) {
        sides.hits += hitsLeft(board, cell);
        sides.bonuses += worthOfBonus(board.blockType.cells[cell]);
        sides.hourglasses += bool(board.blockDecorator.cells[cell] & hourglassDecorator);
    }
    return sides;
}

// What stands on the board already, in pieces of a goal.
float NextSwaps::standing(const GameState& board, CellSet notPlain, const Sides& sides) const {
    CellSet obstacles;
    for (int cell : notPlain)
        if (hitsLeft(board, cell)) obstacles.add(cell);
    BoardMasks masks(board);
    CellSet matches = possibleMatches(board, masks, masks.movable() - masks.immobile).cells;
    return bonusWorth * sides.bonuses + nearWorth * nearness(matches, obstacles) -
           hitWorth * float(sides.cables);
}

ConditionValues NextSwaps::gains(Simulation& simulation, const GameState& board) const {
    auto& wanted = simulation.level().winConditionDenominator;
    int count = board.winConditionProgresses.size();
    CellSet notPlain = CellSet::where([&](int cell) {
        return board.blockType.cells[cell] > coloredMax || board.blockDecorator.cells[cell] ||
               board.cellDecorator.cells[cell] & iceCurrentDecorator;
    });
    Sides now = sides(simulation, board, notPlain);
    std::vector<std::pair<float, ConditionValues>> swaps;
    for (GameState& next : simulation.generatePlayerMoves(board, false)) {
        CellSet cells = notPlain; // and where a bonus may have come
        cells.add(next.moveI1 * numCols + next.moveJ1);
        cells.add(next.moveI2 * numCols + next.moveJ2);
        Sides then = sides(simulation, next, cells);
        // In pieces of a goal: two hits less and one cable step less make 0.15 * 3 = 0.45, which
        // is 0.015 of a goal of 30. Only a rise in bonuses counts, so a swap that uses one up
        // loses nothing here.
        float side = hitWorth * float(now.hits + now.cables - then.hits - then.cables) +
                     newBonusWorth * std::max(0.f, then.bonuses - now.bonuses);
        ConditionValues gain(count);
        for (int k = 0; k < count; ++k)
            gain[k] = next.winConditionProgresses[k] - board.winConditionProgresses[k] +
                      side / float(wanted[size_t(k)]) +
                      hourglassWorth * float(now.hourglasses - then.hourglasses);
        swaps.emplace_back(std::accumulate(gain.begin(), gain.end(), 0.f), gain);
    }
    auto end = swaps.begin() + std::min(best, int(swaps.size()));
    std::partial_sort(swaps.begin(), end, swaps.end(), [](auto& a, auto& b) { return a.first > b.first; });
    ConditionValues gains(count);
    float standing = this->standing(board, notPlain, now);
    for (int k = 0; k < count; ++k) {
        gains[k] = standing / float(wanted[size_t(k)]);
        // Divided by `best` and not by the swaps there are, so a board with few swaps is worth
        // less: three that gain 0.1 each give 0.3 / 6 = 0.05. Without swaps only `standing`
        // remains.
        for (auto swap = swaps.begin(); swap != end; ++swap) gains[k] += swap->second[k] / float(best);
    }
    return gains;
}

}
