/*
 * Rates each available swap by adding up the scores of five estimate functions and returns the one
 * with the highest total. For each swap, processShuffle first lists the cells that it would hit:
 * the matched chain, the neighbours that such a match damages, and what hitByBonuses adds for a
 * combo. That one list is handed to all the functions, so they judge the same damage. The board is
 * only read here; nothing is swapped.
 */
#include "level/bots/AutoShufflePlayerGridInputController.h"

#include "core/log/DebugConsole.h"
#include "engine/base/Text.h"
#include "level/blocks/bonus/BaseShuffleComboFactoryController.h"
#include "level/bots/ShuffleEstimateFunctions.h"

namespace game {

DESCRIBE(AutoShufflePlayerGridInputController) {
    d.base<BotPlayerGridInputController>();
    d.field("IsLog", &AutoShufflePlayerGridInputController::isLog);
}

void AutoShufflePlayerGridInputController::init(Ref<FMInGameCycleController> session) {
    // Has to come before any search, which reads the session stored here. The functions are added
    // to the list, so a second call would count each of them twice.
    BotPlayerGridInputController::init(session);
    estimateFunctions_.push_back(std::make_unique<MaxDamageShuffleEstimateFunction>());
    estimateFunctions_.push_back(std::make_unique<DropBlockShuffleEstimateFunction>(*session));
    estimateFunctions_.push_back(std::make_unique<DamageTargetElementShuffleEstimateFunction>(*session));
    estimateFunctions_.push_back(std::make_unique<DamageConcreteElementShuffleEstimateFunction>());
    estimateFunctions_.push_back(std::make_unique<CreateBonusShuffleEstimateFunction>());
}

std::optional<ShuffleDescription> AutoShufflePlayerGridInputController::getShuffle() const {
    std::optional<ShuffleDescription> best;
    float most = 0;
    for (auto& shuffle : inGameCycleController->availableShuffles()) {
        auto hits = processShuffle(shuffle);
        std::vector<float> scores;
        for (auto& function : estimateFunctions_) scores.push_back(function->estimate(shuffle, hits));
        if (isLog) logScores(shuffle, scores);
        // The start value is 0.f because a plain 0 would make the sum an int and cut off the
        // fractions at each step.
        float total = std::accumulate(scores.begin(), scores.end(), 0.f);
        // The test for an empty best lets the first swap in even when its total is below 0, so
        // there is an answer whenever there is a swap.
        if (!best || total >= most) best = shuffle, most = total;
    }
    return best;
}

CellPositions AutoShufflePlayerGridInputController::processShuffle(const ShuffleDescription& shuffle) const {
    CellPositions hits;
    auto add = [&](const Ref<CellPosition>& position) {
        // A cell beside two blocks of the chain, or in the reach of both bonuses, would otherwise
        // be scored twice.
        if (!std::ranges::count(hits, position)) hits.push_back(position);
    };
    for (auto& position : shuffle.shuffleChain) add(position);
    auto& sector = inGameCycleController->grid()->currentSector();
    for (auto& position : shuffle.shuffleChain)
        for (auto& neighbour : sector.getOrthogonalNeighbourCellPositions(*position))
            if (neighbour->block() &&
                neighbour->block()->isDamageOnNearBurst(DamageType::Match3, position->block()->linkBit()))
                add(neighbour);
    for (auto& position : hitByBonuses(shuffle)) add(position);
    return hits;
}

// Gives nothing unless the two blocks form a combo. The list may hold a cell more than once;
// processShuffle sorts that out.
CellPositions AutoShufflePlayerGridInputController::hitByBonuses(const ShuffleDescription& shuffle) const {
    auto& [source, target, chain, isCombo] = shuffle;
    auto* rule = BaseShuffleComboFactoryController::validateCombo(*source, *target);
    if (!rule) return {};
    CellPositions hits{source, target};
    if (rule->effect == ComboEffectType::rays) {
        // Link bits are joined, so a block without a colour adds nothing: 0 | 4 is 4, and each
        // block with that bit is hit. If both have a colour, blocks of either one are hit. Only
        // when both are 0 is plainColour asked instead.
        int colour = source->block()->linkBit() | target->block()->linkBit();
        if (!colour) return BaseShuffleComboFactoryController::plainColour(true);
        for (auto& position : inGameCycleController->grid()->currentSector().allCellPositionList())
            if (position->block() && (position->block()->linkBit() & colour)) hits.push_back(position);
        return hits;
    }
    for (auto& position : {source, target}) {
        // A radius in the rule counts for both blocks, and each block's own one is used only when
        // the rule has 0. With 0 in the rule and radii of 2 and 0, rings are laid around the first
        // block alone.
        int own = position->block()->blockModel->blastRadius, radius = rule->radius ? rule->radius : own;
        if (!radius) continue;
        for (auto& ring : BonusEffects::rings(*position, radius))
            std::ranges::copy(ring, std::back_inserter(hits));
    }
    return hits;
}

void AutoShufflePlayerGridInputController::logScores(const ShuffleDescription& shuffle,
                                                     const std::vector<float>& scores) const {
    // Prints column before row, each as its place in the sector with the global one in brackets.
    auto place = [](const CellPosition& position) {
        IntVector2 global(position);
        return Text::format("[{0}({1}):{2}({3})]", position.currentSectorLocalCol, global.x,
                            position.currentSectorLocalRow, global.y);
    };
    std::string line =
        place(*shuffle.sourceCellPosition) + "->" + place(*shuffle.targetCellPosition) + " => ";
    // Scores are matched to names by index, so they must be in the order of estimateFunctions_, as
    // getShuffle fills them.
    for (size_t i = 0; i < scores.size(); ++i)
        line += Text::format("{0}:{1} | ", estimateFunctions_[i]->debugName(), scores[i]);
    DebugConsole::log(line + Text::toText(std::accumulate(scores.begin(), scores.end(), 0.f)));
}

}
