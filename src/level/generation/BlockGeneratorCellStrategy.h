// Decides what the generators drop: first what their queues prescribe, then by the chances of their rules, within their
// limits, layer by layer from the inside out.
#pragma once

#include "level/board/InGameGrid.h"
#include "level/generation/BlockGeneratorCell.h"

namespace game {

class BlockGeneratorCellStrategy {
public:
    using Stack = BlockGeneratorCell::Stack;
    using Rule = std::shared_ptr<const GenerationRulesModel>;
    using Layers = std::map<int, std::vector<Rule>>; // the innermost first

    explicit BlockGeneratorCellStrategy(const InGameGrid& grid);

    // From the inside out; often empty when the chances leave room for nothing.
    Stack compositeBlockModelStack(BlockGeneratorCell& generator);
    // False when its rules give nothing any more.
    bool willGenerate(const BlockGeneratorCell& generator) const;
    bool isInActiveSector(const LifeRef<BlockGeneratorCell>& generator) const; // it may drop blocks there

    const Layers& getBlockGenerationRules(const BlockGeneratorCell& generator) const;
    bool isStoppedRule(const GenerationRulesModel& rule) const;        // its goal needs no more
    bool isOverGenerationRule(const GenerationRulesModel& rule) const; // there are as many as it allows
    int getBlocksOnGridCount(int blockId) const; // in the played sector, and on their way to a goal

    // All that may come to a position by itself.
    std::vector<std::shared_ptr<BlockModel>> getPossibleBlockModels(const CellPosition& place) const;
    bool canBlockBeGenerated(const BlockModel& model) const; // by any generator of the level

    // A goal for which enough is on the board stops the rules that name it.
    std::function<bool(int blockId, int onGrid)> isEnough;

    // Each position gets the generator whose blocks reach it with the fewest slides.
    void fillRelevantGenerators() const;
    // What stood above the new sector in the one before comes first.
    void getQueuesFromPreviousSector(const GridSector& previous) const;
    // The same chance for each: fewer matches by themselves.
    void tweakRulesToGenerateAllColors();

private:
    Rule selectGenerationRuleOnLayer(const std::vector<Rule>& layer, int mask, bool isNecessarily) const;
    void applyGeneratorPatches(const BlockGeneratorCell& generator, Stack& stack) const;
    Rule basicColoredBlockRequired(const BlockGeneratorCell& generator) const;
    bool hasColour(const GenerationRulesModel& rule) const;
    int countOnBoard(int blockId) const;

    const InGameGrid& grid_;
    mutable std::map<const BlockGeneratorCell*, Layers> rules_;
    std::map<const BlockGeneratorCell*, int> emptyTries_; // one after another
};

}
