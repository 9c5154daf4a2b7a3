/*
 * Turns the generation rules of the running session into generators that a search can draw from.
 * The map is filled for cells on the simulated board whose generator is in the active sector.
 * `createSimpleGenerator` sorts the rules of each into blocks and decorators, with `limitOf`
 * telling how many of a block may stand, and gives up on the whole generator when one rule doesn't
 * fit.
 */
#include "level/adaptive/search/SimpleGeneratorMapFactory.h"

#include "level/collapse/CollapseSolver.h"
#include "level/goals/WinCondition.h"
#include "models/elements/InGameModelsCollection.h"

namespace game {

using simulation::SimpleGenerator;

simulation::GeneratorMap SimpleGeneratorMapFactory::createSimpleGeneratorMap() const {
    simulation::GeneratorMap map;
    auto& generation = session_.collapseSolver()->generation();
    for (auto& position : session_.grid()->currentSector().allCellPositionList()) {
        int row = position->currentSectorLocalRow, column = position->currentSectorLocalCol;
        if (simulation::onBoard(row, column) && generation.isInActiveSector(position->generator))
            map[row][column] = createSimpleGenerator(*position->generator);
    }
    return map;
}

// The rule's own limit, or what the goal still needs where the level drops no more than that.
int SimpleGeneratorMapFactory::limitOf(const GenerationRulesModel& rule, const BlockModel& block) const {
    int limit = rule.maxOnGrid > 0 ? rule.maxOnGrid : SimpleGenerator::noLimit;
    if (!session_.grid()->level().limitTargetGeneration) return limit;
    int onGrid = session_.collapseSolver()->generation().getBlocksOnGridCount(block.id);
    for (auto& goal : session_.currentWinConditions()) {
        if (goal->isCell() || !goal->isMatchedTarget(block.view)) continue;
        int needed = goal->isEnoughGenerated(onGrid) ? 0 : goal->remaining();
        // `noLimit` is -1 and would win every `min`, so it is replaced first. After that the
        // smallest need counts: a limit of 5 with 3 still needed gives 3. A limit of 0 keeps the
        // block out as long as another can come.
        limit = limit == SimpleGenerator::noLimit ? needed : std::min(limit, needed);
    }
    return limit;
}

std::shared_ptr<const SimpleGenerator> SimpleGeneratorMapFactory::createSimpleGenerator(
    const BlockGeneratorCell& generator) const {
    auto& generation = session_.collapseSolver()->generation();
    auto& layers = generation.getBlockGenerationRules(generator);
    if (layers.size() != 1) return nullptr;
    std::vector<SimpleGenerator::Block> blocks;
    std::vector<SimpleGenerator::Decorator> decorators;
    float sum = 0;
    for (auto& rule : layers.begin()->second) {
        // Added before stopped rules are skipped: 0.6 and a stopped 0.4 still make 1, so the
        // generator is accepted, and its constructor scales the 0.6 up to 1.
        sum += rule->chance;
        if (rule->blocks.size() != 1 || rule->minOnGrid > 0) return nullptr;
        auto model = session_.grid()->blockBank().getModelById(rule->blocks[0]);
        if (!model || model->view == "randomBlock") return nullptr;
        if (generation.isStoppedRule(*rule) || generation.isOverGenerationRule(*rule)) continue;
        auto known = InGameModelsCollection::instance().simulated(*model);
        // The lives become a number within the cover bits: 2 lives from bit 3 give 2 << 3 = 16.
        int covers = known.livesFrom < 0 ? known.covers : model->lifeCount << known.livesFrom;
        if (known.block)
            blocks.push_back({uint8_t(known.block), rule->chance, limitOf(*rule, *model), model->id, covers});
        else if (covers)
            decorators.push_back({covers, rule->chance, model->id});
        else
            return nullptr;
    }
    // Leaves room for rounding in the sum of the chances.
    constexpr float certain = 1 - 1e-3f;
    if (sum < certain || blocks.empty()) return nullptr;
    return std::make_shared<SimpleGenerator>(std::move(blocks), std::move(decorators));
}

}
