// Decides what a generator drops: first what its queue prescribes, then by the chances of its rules, within their
// limits, layer by layer from the inside out.
#pragma once

#include "level/blocks/generation/BlockGeneratorCell.h"
#include "level/session/grid/InGameGrid.h"

namespace game {

class BlockGeneratorCellStrategy {
public:
    using Stack = BlockGeneratorCell::Stack;

    explicit BlockGeneratorCellStrategy(const InGameGrid& grid) : grid_(grid) {}

    // From the inside out; often empty when the chances leave room for nothing.
    Stack NextStack(BlockGeneratorCell& generator);
    // False when its rules give nothing any more.
    bool WillGenerate(const BlockGeneratorCell& generator) const;
    // The plain colours that it may drop.
    std::vector<int> GetPossibleColours(const BlockGeneratorCell& generator) const;

    // A goal for which enough is on the board stops the rules that name it.
    std::function<bool(int blockId, int onGrid)> isEnough;

private:
    using Rules = std::vector<std::shared_ptr<GenerationRulesModel>>;

    Rules rulesOf(const BlockGeneratorCell& generator) const;
    std::shared_ptr<GenerationRulesModel> choose(const Rules& layer, int mask, bool isNecessarily) const;
    bool isColour(const GenerationRulesModel& rule) const;
    int countOnGrid(int blockId) const;
    void addColours(const BlockGeneratorCell& generator, Stack& stack) const;

    const InGameGrid& grid_;
    std::map<const BlockGeneratorCell*, int> emptyTries_; // one after another
};

}
