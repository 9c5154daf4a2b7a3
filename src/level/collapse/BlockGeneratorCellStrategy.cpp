#include "level/collapse/BlockGeneratorCellStrategy.h"

#include "engine/base/Random.h"

namespace game {

namespace {

constexpr int patience = 40; // so many empty tries in a row mean that nothing comes any more

}

BlockGeneratorCellStrategy::Rules BlockGeneratorCellStrategy::rulesOf(
    const BlockGeneratorCell& generator) const {
    Rules rules;
    for (int id : generator.model().GenerationRules)
        if (auto rule = InGameModel::ById(grid_.Level().GenerationRulesModels, id)) rules.push_back(rule);
    return rules;
}

BlockGeneratorCellStrategy::Stack BlockGeneratorCellStrategy::NextStack(BlockGeneratorCell& generator) {
    Stack stack;
    if (!generator.ForcedGenerationBlockQueue.empty()) {
        stack = generator.ForcedGenerationBlockQueue.front();
        generator.ForcedGenerationBlockQueue.pop_front();
        if (generator.InfiniteForcedGenerationBlockQueue)
            generator.ForcedGenerationBlockQueue.push_back(stack);
        generator.QueueChanged.raise();
    } else {
        std::map<int, Rules> layers;
        for (auto& rule : rulesOf(generator)) layers[rule->LayerId].push_back(rule);
        int mask = -1;
        for (auto& [id, layer] : layers)
            if (auto rule = choose(layer, mask, false)) {
                stack.insert(stack.end(), rule->Blocks.begin(), rule->Blocks.end());
                mask = rule->BlockCompatibilityMask;
            }
    }
    addColours(generator, stack);
    emptyTries_[&generator] = stack.empty() ? emptyTries_[&generator] + 1 : 0;
    return stack;
}

bool BlockGeneratorCellStrategy::WillGenerate(const BlockGeneratorCell& generator) const {
    auto tries = emptyTries_.find(&generator);
    return tries == emptyTries_.end() || tries->second < patience;
}

std::shared_ptr<GenerationRulesModel> BlockGeneratorCellStrategy::choose(const Rules& layer, int mask,
                                                                         bool isNecessarily) const {
    float nothing = 1;
    for (auto& rule : layer) nothing -= rule->Chance;
    if (nothing < 1e-4f || isNecessarily) nothing = 0;

    Rules possible, needed;
    for (auto& rule : layer) {
        if (mask > 0 && !(rule->BlockCompatibilityMask & mask)) continue;
        int goal = rule->StopGenerationCondition;
        if (isEnough && goal >= 0 && isEnough(goal, countOnGrid(goal))) continue;
        if (rule->MaxOnGrid > 0 && rule->MaxOnGrid >= rule->MinOnGrid) {
            auto counts = [&](auto fits) {
                return std::ranges::any_of(rule->Blocks, [&](int id) { return fits(countOnGrid(id)); });
            };
            if (counts([&](int count) { return count < rule->MinOnGrid; })) needed.push_back(rule);
            if (counts([&](int count) { return count >= rule->MaxOnGrid; })) continue;
        }
        possible.push_back(rule);
    }
    auto& random = Random::shared();
    if (!needed.empty()) return needed[size_t(random.range(0, int(needed.size())))];
    float sum = nothing;
    for (auto& rule : possible) sum += rule->Chance;
    float pick = random.value() * sum;
    for (auto& rule : possible)
        if ((pick -= rule->Chance) < 0) return rule;
    return nothing > 0 || possible.empty() ? nullptr : possible.back();
}

bool BlockGeneratorCellStrategy::isColour(const GenerationRulesModel& rule) const {
    if (rule.Blocks.size() != 1) return false;
    auto model = grid_.BlockBank().getModelById(rule.Blocks[0]);
    return model && model->IsBasicColored();
}

// What only covers a block gets one to cover; a place-holder becomes a colour.
void BlockGeneratorCellStrategy::addColours(const BlockGeneratorCell& generator, Stack& stack) const {
    for (size_t i = 0; i < stack.size(); ++i) {
        auto model = grid_.BlockBank().getModelById(stack[i]);
        if (!model) return;
        bool isPlaceHolder = model->View == "randomBlock";
        if (!isPlaceHolder && model->View.find("iceBlock") == std::string::npos &&
            model->View != "bubbleBlock" && model->View.find("movesChangeBlockView") == std::string::npos)
            continue;
        Rules colours;
        for (auto& rule : rulesOf(generator))
            if (isColour(*rule)) colours.push_back(rule);
        auto colour = choose(colours, -1, true);
        if (isPlaceHolder) stack.erase(stack.begin() + ptrdiff_t(i));
        if (colour) stack.insert(stack.begin() + ptrdiff_t(i), colour->Blocks[0]);
        if (colour && !isPlaceHolder) ++i;
        if (!colour && isPlaceHolder) --i;
    }
}

std::vector<int> BlockGeneratorCellStrategy::GetPossibleColours(const BlockGeneratorCell& generator) const {
    std::vector<int> colours;
    for (auto& rule : rulesOf(generator))
        if (isColour(*rule)) colours.push_back(rule->Blocks[0]);
    return colours;
}

int BlockGeneratorCellStrategy::countOnGrid(int blockId) const {
    int count = 0;
    for (auto& position : grid_.currentSector().allCellPositionList())
        for (auto block = position->block(); block; block = block->decoratedBlock())
            count += block->blockModel->Id == blockId;
    return count;
}

}
