/*
 * Puts together the stack that a generator drops next. A prescribed stack goes first, then a
 * chosen one; only when both queues are empty is a rule drawn for each layer, where every choice
 * narrows the next through its compatibility mask. Whatever the source, the stack is patched
 * afterwards, and empty results are counted so that willGenerate() can tell when a generator has
 * run dry.
 */
#include "level/generation/BlockGeneratorCellStrategy.h"

#include "engine/base/Random.h"

namespace game {

namespace {

constexpr int patience = 40; // so many empty tries in a row mean that nothing comes any more

}

BlockGeneratorCellStrategy::BlockGeneratorCellStrategy(const InGameGrid& grid) : grid_(grid) {}

const BlockGeneratorCellStrategy::Layers& BlockGeneratorCellStrategy::getBlockGenerationRules(
    const BlockGeneratorCell& generator) const {
    // The rules are gathered at the first request and kept, so later changes to the model's list
    // go unnoticed. tweakRulesToGenerateAllColors() relies on this when it puts its own layers
    // here.
    auto [found, isNew] = rules_.try_emplace(&generator);
    if (isNew)
        for (int id : generator.model().generationRules)
            if (auto rule = InGameModel::byId(grid_.level().generationRulesModels, id))
                found->second[rule->layerId].push_back(rule);
    return found->second;
}

BlockGeneratorCellStrategy::Stack BlockGeneratorCellStrategy::compositeBlockModelStack(
    BlockGeneratorCell& generator) {
    Stack stack;
    auto take = [&](std::deque<Stack>& queue) {
        stack = std::move(queue.front());
        queue.pop_front();
    };
    auto& forced = generator.forcedGenerationBlockQueue;
    if (!forced.empty()) {
        take(forced);
        // The stack returns to the end as it was before the patches, so a place-holder in it is
        // drawn anew each round.
        if (generator.infiniteForcedGenerationBlockQueue) forced.push_back(stack);
    } else if (!generator.generationBlockQueue.empty()) {
        take(generator.generationBlockQueue);
    } else {
        // With -1 the first layer is free to give anything. After a rule with mask 6, one with
        // mask 2 fits and one with mask 1 doesn't. A layer that gives nothing leaves the mask as
        // it was.
        int mask = -1;
        for (auto& [id, layer] : getBlockGenerationRules(generator))
            if (auto rule = selectGenerationRuleOnLayer(layer, mask, false)) {
                stack.insert(stack.end(), rule->blocks.begin(), rule->blocks.end());
                mask = rule->blockCompatibilityMask;
            }
    }
    applyGeneratorPatches(generator, stack);
    // Any stack that isn't empty starts the count again.
    emptyTries_[&generator] = stack.empty() ? emptyTries_[&generator] + 1 : 0;
    return stack;
}

bool BlockGeneratorCellStrategy::willGenerate(const BlockGeneratorCell& generator) const {
    // A generator that was never asked counts as able. After 39 empty tries it still does, after
    // 40 no longer.
    auto tries = emptyTries_.find(&generator);
    return tries == emptyTries_.end() || tries->second < patience;
}

bool BlockGeneratorCellStrategy::isStoppedRule(const GenerationRulesModel& rule) const {
    // A negative goal means none, and while isEnough isn't set no rule is stopped.
    int goal = rule.stopGenerationCondition;
    return goal >= 0 && isEnough && isEnough(goal, countOnBoard(goal));
}

namespace {

bool isLimited(const GenerationRulesModel& rule) {
    // If this is false, the minimum has no effect either.
    return rule.maxOnGrid > 0 && rule.maxOnGrid >= rule.minOnGrid;
}

}

// A block that may turn into others counts together with them.
bool BlockGeneratorCellStrategy::isOverGenerationRule(const GenerationRulesModel& rule) const {
    // One block of the rule at its maximum is enough to rule it out.
    return isLimited(rule) && std::ranges::any_of(rule.blocks, [&](int id) {
               auto model = grid_.blockBank().getModelById(id);
               int count = 0;
               if (model)
                   for (auto& view : model->getPossibleGeneratedBlocks())
                       if (auto other = grid_.blockBank().getModelByView(view))
                           count += getBlocksOnGridCount(other->id);
               return count >= rule.maxOnGrid;
           });
}

BlockGeneratorCellStrategy::Rule BlockGeneratorCellStrategy::selectGenerationRuleOnLayer(
    const std::vector<Rule>& layer, int mask, bool isNecessarily) const {
    // Chances of 0.3 and 0.5 leave 0.2 for nothing. This is taken from the whole layer, before
    // rules drop out: without the second rule the sum is 0.5, so the first comes in 60% of the
    // draws instead of 30%.
    float nothing = 1;
    for (auto& rule : layer) nothing -= rule->chance;
    if (nothing < 1e-4f || isNecessarily) nothing = 0;

    std::vector<Rule> possible = layer, needed;
    std::erase_if(possible, [&](auto& rule) {
        return (mask > 0 && !(rule->blockCompatibilityMask & mask)) || isStoppedRule(*rule);
    });
    // A rule with a block below its minimum goes before all chances, and several such rules are
    // equally likely.
    for (auto& rule : possible)
        if (isLimited(*rule) && std::ranges::any_of(rule->blocks, [&](int id) {
                return getBlocksOnGridCount(id) < rule->minOnGrid;
            }))
            needed.push_back(rule);
    auto& random = Random::shared();
    if (!needed.empty()) return needed[size_t(random.range(0, int(needed.size())))];

    std::erase_if(possible, [&](auto& rule) { return isOverGenerationRule(*rule); });
    float sum = nothing;
    for (auto& rule : possible) sum += rule->chance;
    // With 0.3, 0.5 and 0.2 for nothing, a pick of 0.6 falls to 0.3 and then to -0.2, which takes
    // the second rule. A pick of 0.9 is still 0.1 at the end and gives nothing.
    float pick = random.value() * sum;
    for (auto& rule : possible)
        if ((pick -= rule->chance) < 0) return rule;
    // If there is no room for nothing, rounding may still carry the pick past the end; then the
    // last rule is taken.
    return nothing > 0 || possible.empty() ? nullptr : possible.back();
}

bool BlockGeneratorCellStrategy::hasColour(const GenerationRulesModel& rule) const {
    return std::ranges::any_of(rule.blocks, [&](int id) {
        auto model = grid_.blockBank().getModelById(id);
        return model && model->isBasicColored();
    });
}

BlockGeneratorCellStrategy::Rule BlockGeneratorCellStrategy::basicColoredBlockRequired(
    const BlockGeneratorCell& generator) const {
    // Single coloured blocks of all layers are drawn from together, and no mask applies. The
    // result is null only if no rule is left within its limits.
    std::vector<Rule> colours;
    for (auto& [id, layer] : getBlockGenerationRules(generator))
        std::ranges::copy_if(layer, std::back_inserter(colours),
                             [&](auto& rule) { return rule->blocks.size() == 1 && hasColour(*rule); });
    return selectGenerationRuleOnLayer(colours, -1, true);
}

// What only covers a block gets one to cover; a place-holder becomes a colour.
void BlockGeneratorCellStrategy::applyGeneratorPatches(const BlockGeneratorCell& generator,
                                                       Stack& stack) const {
    Stack patched;
    for (int id : stack) {
        auto model = grid_.blockBank().getModelById(id);
        bool isPlaceHolder = model && model->view == "randomBlock";
        // Only a cover at the very inside needs a block: {cover} becomes {colour, cover}, while a
        // cover above something stays as it is. A place-holder disappears if no colour can be had.
        if (isPlaceHolder || (model && model->isCover && patched.empty()))
            if (auto colour = basicColoredBlockRequired(generator)) patched.push_back(colour->blocks[0]);
        if (!isPlaceHolder) patched.push_back(id);
    }
    stack = std::move(patched);
}

int BlockGeneratorCellStrategy::countOnBoard(int blockId) const {
    int count = 0;
    for (auto& position : grid_.currentSector().allCellPositionList())
        for (auto block = position->block(); block; block = block->decoratedBlock())
            count += block->blockModel->id == blockId;
    return count;
}

int BlockGeneratorCellStrategy::getBlocksOnGridCount(int blockId) const {
    return countOnBoard(blockId) + grid_.getFlyingCount(blockId);
}

}
