/*
 * Produces the next stack of block ids for a generator. CompositeBlockModelStack takes it from the
 * forced queue, then from the ordinary one, and else rolls a rule per layer; the result goes
 * through ApplyGeneratorPatches. Rules fall out by their goal, by limits counted on the board, and
 * by the mask of the layer chosen before. The call has effects: it consumes queue entries and
 * counts empty results, from which WillGenerate tells whether the generator has run dry.
 */
#include "level/collapse/BlockGeneratorCellStrategy.h"

#include "engine/base/Random.h"

namespace game {

namespace {

constexpr int patience = 40; // so many empty tries in a row mean that nothing comes any more

// These only cover a block.
bool IsDecorator(const BlockModel& model) {
    return model.View.find("iceBlock") != std::string::npos || model.View == "bubbleBlock" ||
           model.View.find("movesChangeBlockView") != std::string::npos;
}

}

BlockGeneratorCellStrategy::BlockGeneratorCellStrategy(const InGameGrid& grid) : grid_(grid) {}

const BlockGeneratorCellStrategy::Layers& BlockGeneratorCellStrategy::GetBlockGenerationRules(
    const BlockGeneratorCell& generator) const {
    // Gathered once per generator and then reused; TweakRulesToGenerateAllColors relies on this
    // when it replaces the entry.
    auto [found, isNew] = rules_.try_emplace(&generator);
    if (isNew)
        for (int id : generator.model().GenerationRules)
            if (auto rule = InGameModel::ById(grid_.Level().GenerationRulesModels, id))
                found->second[rule->LayerId].push_back(rule);
    return found->second;
}

BlockGeneratorCellStrategy::Stack BlockGeneratorCellStrategy::CompositeBlockModelStack(
    BlockGeneratorCell& generator) {
    Stack stack;
    auto take = [&](std::deque<Stack>& queue) {
        stack = std::move(queue.front());
        queue.pop_front();
    };
    auto& forced = generator.ForcedGenerationBlockQueue;
    if (!forced.empty()) {
        take(forced);
        // The stack goes back to the end, so the queue repeats in a circle and the other sources
        // are not reached.
        if (generator.InfiniteForcedGenerationBlockQueue) forced.push_back(stack);
    } else if (!generator.GenerationBlockQueue.empty()) {
        take(generator.GenerationBlockQueue);
    } else {
        // With -1 the first layer chooses freely. A layer that gives nothing leaves the mask of
        // the one inside it in force.
        int mask = -1;
        for (auto& [id, layer] : GetBlockGenerationRules(generator))
            if (auto rule = selectGenerationRuleOnLayer(layer, mask, false)) {
                stack.insert(stack.end(), rule->Blocks.begin(), rule->Blocks.end());
                mask = rule->BlockCompatibilityMask;
            }
    }
    ApplyGeneratorPatches(generator, stack);
    // Counted after the patches, since a place-holder that finds no colour can leave the stack
    // empty.
    emptyTries_[&generator] = stack.empty() ? emptyTries_[&generator] + 1 : 0;
    return stack;
}

bool BlockGeneratorCellStrategy::WillGenerate(const BlockGeneratorCell& generator) const {
    auto tries = emptyTries_.find(&generator);
    return tries == emptyTries_.end() || tries->second < patience;
}

bool BlockGeneratorCellStrategy::IsStoppedRule(const GenerationRulesModel& rule) const {
    int goal = rule.StopGenerationCondition;
    return goal >= 0 && isEnough && isEnough(goal, countOnBoard(goal));
}

namespace {

bool isLimited(const GenerationRulesModel& rule) {
    // A MaxOnGrid of 0, or one below MinOnGrid, switches both limits off.
    return rule.MaxOnGrid > 0 && rule.MaxOnGrid >= rule.MinOnGrid;
}

}

// A block that may turn into others counts together with them.
bool BlockGeneratorCellStrategy::IsOverGenerationRule(const GenerationRulesModel& rule) const {
    return isLimited(rule) && std::ranges::any_of(rule.Blocks, [&](int id) {
               auto model = grid_.BlockBank().getModelById(id);
               int count = 0;
               if (model)
                   for (auto& view : model->GetPossibleGeneratedBlocks())
                       if (auto other = grid_.BlockBank().GetModelByView(view))
                           count += GetBlocksOnGridCount(other->Id);
               return count >= rule.MaxOnGrid;
           });
}

BlockGeneratorCellStrategy::Rule BlockGeneratorCellStrategy::selectGenerationRuleOnLayer(
    const std::vector<Rule>& layer, int mask, bool isNecessarily) const {
    // What the chances leave of 1 is the share of dropping nothing. It is taken from the whole
    // layer, before rules are removed, and a sum just under 1 through rounding counts as full.
    float nothing = 1;
    for (auto& rule : layer) nothing -= rule->Chance;
    if (nothing < 1e-4f || isNecessarily) nothing = 0;

    std::vector<Rule> possible = layer, needed;
    std::erase_if(possible, [&](auto& rule) {
        // The masks must share a bit: after mask 6, a rule with 4 stays and one with 1 goes.
        return (mask > 0 && !(rule->BlockCompatibilityMask & mask)) || IsStoppedRule(*rule);
    });
    for (auto& rule : possible)
        if (isLimited(*rule) && std::ranges::any_of(rule->Blocks, [&](int id) {
                return GetBlocksOnGridCount(id) < rule->MinOnGrid;
            }))
            needed.push_back(rule);
    auto& random = Random::shared();
    // A rule below its minimum comes before the roll, with no regard to its Chance or to the share
    // of nothing.
    if (!needed.empty()) return needed[size_t(random.range(0, int(needed.size())))];

    std::erase_if(possible, [&](auto& rule) { return IsOverGenerationRule(*rule); });
    // What remains is scaled up to fill the gap: with chances 0.5 and 0.3 and nothing at 0.2,
    // losing the first rule leaves a sum of 0.5, so the second gets 60% and nothing 40%.
    float sum = nothing;
    for (auto& rule : possible) sum += rule->Chance;
    float pick = random.value() * sum;
    for (auto& rule : possible)
        if ((pick -= rule->Chance) < 0) return rule;
    // Rounding can carry the roll past the last rule; where the layer has no share of nothing,
    // that rule is taken.
    return nothing > 0 || possible.empty() ? nullptr : possible.back();
}

bool BlockGeneratorCellStrategy::hasColour(const GenerationRulesModel& rule) const {
    return std::ranges::any_of(rule.Blocks, [&](int id) {
        auto model = grid_.BlockBank().getModelById(id);
        return model && model->IsBasicColored();
    });
}

BlockGeneratorCellStrategy::Rule BlockGeneratorCellStrategy::BasicColoredBlockRequired(
    const BlockGeneratorCell& generator) const {
    std::vector<Rule> colours;
    for (auto& [id, layer] : GetBlockGenerationRules(generator))
        std::ranges::copy_if(layer, std::back_inserter(colours),
                             [&](auto& rule) { return rule->Blocks.size() == 1 && hasColour(*rule); });
    return selectGenerationRuleOnLayer(colours, -1, true);
}

// What only covers a block gets one to cover; a place-holder becomes a colour.
void BlockGeneratorCellStrategy::ApplyGeneratorPatches(const BlockGeneratorCell& generator,
                                                       Stack& stack) const {
    Stack patched;
    for (int id : stack) {
        auto model = grid_.BlockBank().getModelById(id);
        bool isPlaceHolder = model && model->View == "randomBlock";
        // Stacks run from the inside out, so the colour goes in just before its cover: an ice id
        // alone becomes colour, ice.
        if (isPlaceHolder || (model && IsDecorator(*model)))
            if (auto colour = BasicColoredBlockRequired(generator)) patched.push_back(colour->Blocks[0]);
        if (!isPlaceHolder) patched.push_back(id);
    }
    stack = std::move(patched);
}

int BlockGeneratorCellStrategy::countOnBoard(int blockId) const {
    int count = 0;
    // Covered blocks count too, by following decoratedBlock inwards from the outer one.
    for (auto& position : grid_.currentSector().allCellPositionList())
        for (auto block = position->block(); block; block = block->decoratedBlock())
            count += block->blockModel->Id == blockId;
    return count;
}

int BlockGeneratorCellStrategy::GetBlocksOnGridCount(int blockId) const {
    return countOnBoard(blockId) + grid_.GetFlyingCount(blockId);
}

}
