#include "level/adaptive/search/NextSwaps.h"

namespace game::simulation {

namespace {

// So many hits the covers of a block still take.
int layers(int covers) {
    return ((covers & boxDecorator) >> boxBase) + ((covers & chainDecorator) >> chainBase) +
           ((covers & iceBlockDecorator) >> iceBlockDecoratorBase) +
           ((covers & ivyDecorator) >> ivyDecoratorBase) +
           std::popcount(unsigned(covers & (plagueDecorator | webDecorator | earthDecorator)));
}

// In small bombs
float worthOfBonus(int block) {
    return block == multicolorBlock ? 4 : isBombBlock(block) ? 1 + 0.5f * float(block - bomb1Block) : 0;
}

}

float NextSwaps::sideWorth(const GameState& board, CellSet cells) const {
    int hits = 0;
    float bonuses = 0;
    for (int cell : cells) {
        int block = board.blockType.cells[cell];
        hits += board.cellDecorator.cells[cell] & iceCurrentDecorator;
        if (int covers = board.blockDecorator.cells[cell]) hits += layers(covers);
        if (block <= coloredMax) continue;
        if (float worth = worthOfBonus(block))
            bonuses += worth;
        else if (block != wallBlock && !isDuck(block))
            hits += std::max<int>(1, board.movesToAction.cells[cell]);
    }
    return bonusWorth * bonuses - hitWorth * float(hits);
}

ConditionValues NextSwaps::gains(Simulation& simulation, const GameState& board) const {
    int count = board.winConditionProgresses.size();
    CellSet notPlain = CellSet::where([&](int cell) {
        return board.blockType.cells[cell] > coloredMax || board.blockDecorator.cells[cell] ||
               board.cellDecorator.cells[cell] & iceCurrentDecorator;
    });
    std::vector<std::pair<float, ConditionValues>> swaps;
    for (GameState& next : simulation.generatePlayerMoves(board, false)) {
        CellSet cells = notPlain; // and where a bonus may have come
        cells.add(next.moveI1 * numCols + next.moveJ1);
        cells.add(next.moveI2 * numCols + next.moveJ2);
        ConditionValues gain(count, (sideWorth(next, cells) - sideWorth(board, cells)) / float(count));
        for (int k = 0; k < count; ++k)
            gain[k] += next.winConditionProgresses[k] - board.winConditionProgresses[k];
        swaps.emplace_back(std::accumulate(gain.begin(), gain.end(), 0.f), gain);
    }
    auto end = swaps.begin() + std::min(best, int(swaps.size()));
    std::partial_sort(swaps.begin(), end, swaps.end(), [](auto& a, auto& b) { return a.first > b.first; });
    ConditionValues mean(count);
    for (auto swap = swaps.begin(); swap != end; ++swap)
        for (int k = 0; k < count; ++k) mean[k] += swap->second[k] / float(best);
    return mean;
}

}
