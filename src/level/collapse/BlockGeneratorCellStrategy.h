// Decides what the generators drop: first what their queues prescribe, then by the chances of their rules, within their
// limits, layer by layer from the inside out.
#pragma once

#include "level/blocks/generation/BlockGeneratorCell.h"
#include "level/session/grid/InGameGrid.h"

namespace game {

class BlockGeneratorCellStrategy {
public:
    using Stack = BlockGeneratorCell::Stack;
    using Rule = std::shared_ptr<const GenerationRulesModel>;
    using Layers = std::map<int, std::vector<Rule>>; // the innermost first

    explicit BlockGeneratorCellStrategy(const InGameGrid& grid);

    // From the inside out; often empty when the chances leave room for nothing.
    Stack CompositeBlockModelStack(BlockGeneratorCell& generator);
    // False when its rules give nothing any more.
    bool WillGenerate(const BlockGeneratorCell& generator) const;
    bool IsInActiveSector(const LifeRef<BlockGeneratorCell>& generator) const; // it may drop blocks there

    const Layers& GetBlockGenerationRules(const BlockGeneratorCell& generator) const;
    bool IsStoppedRule(const GenerationRulesModel& rule) const;        // its goal needs no more
    bool IsOverGenerationRule(const GenerationRulesModel& rule) const; // there are as many as it allows
    int GetBlocksOnGridCount(int blockId) const; // in the played sector, and on their way to a goal

    // All that may come to a position by itself.
    std::vector<std::shared_ptr<BlockModel>> GetPossibleBlockModels(const CellPosition& place) const;
    bool CanBlockBeGenerated(const BlockModel& model) const; // by any generator of the level

    // A goal for which enough is on the board stops the rules that name it.
    std::function<bool(int blockId, int onGrid)> isEnough;

    // Each position gets the generator whose blocks reach it with the fewest slides.
    void FillRelevantGenerators() const;
    // What stood above the new sector in the one before comes first.
    void GetQueuesFromPreviousSector(const GridSector& previous) const;
    // The same chance for each: fewer matches by themselves.
    void TweakRulesToGenerateAllColors();

private:
    Rule selectGenerationRuleOnLayer(const std::vector<Rule>& layer, int mask, bool isNecessarily) const;
    void ApplyGeneratorPatches(const BlockGeneratorCell& generator, Stack& stack) const;
    Rule BasicColoredBlockRequired(const BlockGeneratorCell& generator) const;
    bool hasColour(const GenerationRulesModel& rule) const;
    int countOnBoard(int blockId) const;

    const InGameGrid& grid_;
    mutable std::map<const BlockGeneratorCell*, Layers> rules_;
    std::map<const BlockGeneratorCell*, int> emptyTries_; // one after another
};

}
