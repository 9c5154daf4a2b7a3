/*
 * Takes a swap or a double tap from the player to its result, and decides what to do once the
 * board is at rest. swap starts a coroutine that moves the two blocks, looks for figures and
 * combos, and then either finishes a step or sends the blocks back. At rest swaps_ and partInNeed_
 * are renewed; the hints and the choice to mix depend on them. loadBoard has to come before frames
 * are played, as it creates the objects they use.
 */
#include "level/session/FMInGameCycleController.h"

#include "level/blocks/bonus/BaseShuffleComboFactoryController.h"
#include "level/blocks/bonus/BonusPlacer.h"
#include "level/blocks/bonus/MagicCandyBlock.h"
#include "level/blocks/bonus/MulticolorBlock.h"
#include "level/board/GridShuffleOperations.h"
#include "level/matching/CoveredMatch.h"
#include "level/matching/GridMixer.h"
#include "level/params/ShuffleTweenController.h"
#include "level/session/PartsInNeed.h"

namespace game {

DESCRIBE(FMInGameCycleController) {
    d.base<BaseInGameCycleController>();
    d.field("autoMatchingDelay", &FMInGameCycleController::autoMatchingDelay);
    d.field("delayAutoMatchOnShuffle", &FMInGameCycleController::delayAutoMatchOnShuffle);
    d.field("producableTargets", &FMInGameCycleController::producableTargets);
}

std::vector<ShuffleFigureModel> FMInGameCycleController::figureModels() {
    // The shapes of the first list have seven cells and those of the second six, as many as the
    // straight line with the same bonus: 1111, 1000, 1000, 1000 gives 4 + 1 + 1 + 1 = 7.
    const std::vector<BlockBitMap> bigTntBitMaps{
        {"100", "100", "111", "100", "100"}, {"001", "001", "111", "001", "001"},
        {"00100", "00100", "11111"},         {"11111", "00100", "00100"},
        {"1111", "0001", "0001", "0001"},    {"1111", "1000", "1000", "1000"},
        {"0001", "0001", "0001", "1111"},    {"1000", "1000", "1000", "1111"}};
    const std::vector<BlockBitMap> tntBitMaps{{"100", "111", "100", "100"}, {"100", "100", "111", "100"},
                                              {"001", "111", "001", "001"}, {"001", "001", "111", "001"},
                                              {"0100", "0100", "1111"},     {"0010", "0010", "1111"},
                                              {"1111", "0100", "0100"},     {"1111", "0010", "0010"}};
    const BlockGenerationRule bigTntBomb{{"bigTntBombBlockView"}}, tntBomb{{"tntBombBlockView"}},
        bigBomb{{"bigBombBlockView"}}, firework{{"fireworkBlockView"}};
    return {
        {0, 7, 1, {}, bigTntBomb},
        {0, 1, 7, {}, bigTntBomb},
        {0, 0, 0, bigTntBitMaps, bigTntBomb},
        {1, 6, 1, {}, tntBomb},
        {1, 1, 6, {}, tntBomb},
        {1, 0, 0, tntBitMaps, tntBomb},
        {2, 5, 1, {}, bigBomb},
        {2, 1, 5, {}, bigBomb},
        {2, 3, 3, {}, bigBomb},
        {3, 4, 1, {}, firework},
        {3, 1, 4, {}, firework},
        {5, 1, 3, {}},
        {5, 3, 1, {}},
    };
}

// autoMatchingDelay and producableTargets are handed on here, so they have to be set earlier.
// loadLvl goes first because the rest needs the grid and the collapse solver, and the damager
// precedes the processor built from it.
void FMInGameCycleController::loadBoard(std::shared_ptr<LvlModel> lvl) {
    loadLvl(std::move(lvl));
    preWin_ = node()->add<RuxaPreWinExploder>();
    preWin_->init(this);
    blockChainDamager_ = std::make_unique<BlockChainDamager>(grid(), figureModels());
    blockChainDamager_->onBeforeDestroyBlockChains.add(
        {this, [this](const CellPositions& positions) { onBeforeDestroyBlockChains.raise(positions); }});
    matchesProcessor_ = std::make_unique<MatchesProcessor>(autoMatchingDelay, grid(), *blockChainDamager_);
    sectorProgress_ = std::make_unique<SectorProgressGridStrategy>(*this, collapseSolver()->generation(),
                                                                   producableTargets);
    input_ = node()->add<GridInputController>();
    input_->init(grid(), inputLock());
    input_->finishSelectionEventHandler.add({this, &FMInGameCycleController::swap});
    input_->doubleTapUsedEvent.add({this, &FMInGameCycleController::fire});
    input_->pullRefused.add({this, [this](const Ref<CellPosition>& position, IntVector2 way) {
                                 pullRefused.raise(position, way);
                             }});
}

void FMInGameCycleController::onFrame() {
    if (currentInGameState() == InGameState::resumed) matchesProcessor_->doAutoMatches();
    BaseInGameCycleController::onFrame();
}

bool FMInGameCycleController::canSomethingHappen() const {
    return !matchesProcessor_->gridAnalyzed() || BaseInGameCycleController::canSomethingHappen();
}

// True means that the swap has begun, not that it matches. Whether a push is possible is asked of
// the base class alone, so a grid that waits for its analysis doesn't prevent it.
bool FMInGameCycleController::swap(Ref<CellPosition> first, Ref<CellPosition> second) {
    // Into a free place only when nothing else is on its way there.
    bool isPush = !second->block() && !BaseInGameCycleController::canSomethingHappen();
    if (!isUserInterventionAwaiting() || !first->isOrthogonalNeighbourOf(*second) ||
        !(isPush ? GridShuffleOperations::isPushAvailable(*first, *second)
                 : GridShuffleOperations::isShuffleAvailable(*first, *second)))
        return false;
    startSteplet(processShuffle(first, second));
    return true;
}

void FMInGameCycleController::fire(Ref<CellPosition> bonus) {
    if (!isUserInterventionAwaiting() || !GridShuffleOperations::validateShuffleCellPosition(*bonus)) return;
    bool needsPartner = bool(bonus->block().as<MulticolorBlock>());
    actionSequenceStarted.raise();
    damagingManager()->damageCellPositions({bonus}, needsPartner ? DamageType::Boost : DamageType::Match3);
    finishStep(UserIntervention::gridModification);
}

Steplet FMInGameCycleController::processShuffle(Ref<CellPosition> first, Ref<CellPosition> second) {
    Lock input = lockInput();
    hideHint();
    // Automatic matches wait for the flight and a little longer, 0.3 + 0.1 = 0.4 seconds for a
    // flight of 0.3, so that they don't take a figure before this coroutine has judged the swap.
    double quiet = delayAutoMatchOnShuffle + double(ShuffleTweenController::instance()->shuffleDuration);
    matchesProcessor_->delayAutoMatches(quiet);
    confirmActivityFor(quiet);
    co_yield shuffle(first, second, false);

    // An empty first place means a push. A pushed MagicCandyBlock is damaged where it lands and
    // finishes the step without a match.
    if (!first->block() && second->block().as<MagicCandyBlock>()) {
        actionSequenceStarted.raise();
        damagingManager()->damageCellPositions({second}, DamageType::Match3);
        finishStep(UserIntervention::gridModification);
        co_return;
    }
    // The blocks have changed places by now, so second holds the one that started on first.
    auto combo = BaseShuffleComboFactoryController::createCombos(second, first);
    auto figures = blockChainDamager_->findBlockChains(*first, *second);
    // On this path neither actionSequenceStarted nor finishStep is called, so a swap that goes
    // back isn't a step.
    if (figures.empty() && !combo) {
        for (auto& position : {first, second})
            if (auto covered = CoveredMatch::find(grid()->currentSector(), position); !covered.empty())
                matchCovered.raise(covered);
        co_yield shuffle(second, first, true);
        co_return;
    }
    // Asked before anything is damaged, since afterwards the blocks may be gone.
    bool areBonuses = BaseShuffleComboFactoryController::areBonuses(*first, *second);
    actionSequenceStarted.raise();
    if (combo) {
        // Cells of a figure are left to tryDestroyBlockChains, so that the combo doesn't take them
        // as well. It has to be done before the figures are moved from.
        for (auto& figure : figures) combo->removeCellPositions(figure.cellPositions);
        combo->activate();
    }
    blockChainDamager_->tryDestroyBlockChains(std::move(figures), first, second);
    finishStep(UserIntervention::gridModification, combo && areBonuses);
}

Steplet FMInGameCycleController::shuffle(Ref<CellPosition> first, Ref<CellPosition> second, bool goesBack) {
    float duration = ShuffleTweenController::instance()->shuffleDuration;
    confirmActivityFor(double(duration));
    Lock locks[] = {first->lock(), second->lock()};
    // Kept from before the exchange, so that start and end are told to the same two blocks
    // although they have changed positions. In a push one entry is null.
    LifeRef<Block> blocks[] = {first->block(), second->block()};
    for (auto& block : blocks)
        if (block) block->onShuffleStarted();
    shuffleStarted.raise(first, second, goesBack);
    grid()->shuffleBlocks(*first, *second, double(duration));
    while (!first->isTweenCompleted() || !second->isTweenCompleted()) co_yield nullptr;
    for (auto& block : blocks)
        if (block) block->onShuffleEnded();
}

// isPlayable reads swaps_, so the list is renewed before the needed part is judged, and listeners
// hear of the change when both lists are ready. A finished sector that has a successor skips all
// this.
void FMInGameCycleController::onBoardAtRest() {
    if (grid()->hasNextSector() && sectorProgress_->isSectorDone()) return grid()->goToNextSector();
    swaps_ = SwapSearch(*blockChainDamager_, grid()->currentSector()).all();
    partInNeed_ = PartsInNeed::find(*this);
    bool isStuck = !partInNeed_.empty() && !isPlayable(partInNeed_);
    // An empty partInNeed_ stands for the whole sector, so hints may then point anywhere.
    if (isStuck && placesForBonus(partInNeed_).empty()) { // only a bonus from elsewhere reaches it
        partInNeed_.clear();
        isStuck = false;
    }
    availableShufflesChanged.raise();
    auto& all = grid()->currentSector().allCellPositionList();
    if (!isPlayable(all))
        startSteplet(mix(all));
    else if (isStuck)
        startSteplet(mix(partInNeed_));
}

// Only the source of a swap counts: one that starts outside the part and ends in it doesn't make
// the part playable.
bool FMInGameCycleController::isPlayable(const CellPositions& part) const {
    auto isHere = [&](const Ref<CellPosition>& position) { return std::ranges::count(part, position) > 0; };
    return std::ranges::any_of(swaps_, isHere, &ShuffleDescription::sourceCellPosition) ||
           std::ranges::any_of(fireableBonuses(), isHere);
}

CellPositions FMInGameCycleController::fireableBonuses() const {
    auto positions = grid()->currentSector().allCellPositionList();
    std::erase_if(positions, [](auto& position) {
        // This test has to come first, as block() is then read without a null check.
        return !GridShuffleOperations::validateShuffleCellPosition(*position) ||
               !position->block()->isDoubleTapDamaged;
    });
    return positions;
}

bool FMInGameCycleController::canMix() const {
    return GridMixer(*grid(), *blockChainDamager_, grid()->currentSector().allCellPositionList()).canMix();
}

// The part is taken by value because the coroutine outlives the call and partInNeed_ may be
// renewed meanwhile. Input, clock and collapse solver are held until it ends, also while a bonus
// is placed or blocks are recoloured.
Steplet FMInGameCycleController::mix(CellPositions part) {
    Lock input = lockInput(), clock = lockClock();
    auto pause = collapseSolver()->pause();
    GridMixer mixer(*grid(), *blockChainDamager_, part);
    bool isPlayable = mixer.mix();
    gridShuffled.raise();
    double seconds = mixer.fly();
    confirmActivityFor(seconds);
    co_yield Seconds{seconds};
    // Otherwise three ways are tried in turn: a bonus on the first suitable place in the part, new
    // colours, and when recolour fails too, the level is lost.
    if (isPlayable) co_return;
    // No order helps, but a bonus does.
    if (auto places = placesForBonus(part); !places.empty())
        BonusPlacer::place(*places[0], "fireworkBlockView");
    else if (!mixer.recolour())
        goToLose();
}

CellPositions FMInGameCycleController::placesForBonus(const CellPositions& part) const {
    auto places = BonusPlacer::places(*grid());
    std::erase_if(places, [&](auto& place) { return !std::ranges::count(part, place); });
    return places;
}

// The comparison is strict, so of chains with 3, 5 and 5 cells the first with 5 wins. The pointer
// leads into swaps_ and is valid only until the list is renewed at the next rest.
const ShuffleDescription* FMInGameCycleController::hintedShuffle() const {
    const ShuffleDescription* best = nullptr;
    for (auto& swap : swaps_)
        if (isNeeded(swap.sourceCellPosition) &&
            (!best || swap.shuffleChain.size() > best->shuffleChain.size()))
            best = &swap;
    return best;
}

void FMInGameCycleController::showHint() {
    if (auto* swap = hintedShuffle()) return showSwapHint(*swap);
    hinted_ = fireableBonuses();
    std::erase_if(hinted_, [this](auto& position) { return !isNeeded(position); });
    for (auto& position : hinted_) position->block()->showHint(false, {});
    if (!hinted_.empty()) hintShown.raise({hinted_[0]});
}

void FMInGameCycleController::showConcreteHint(const CellPosition& first, const CellPosition& second) {
    hideHint();
    for (auto& swap : swaps_) {
        const CellPosition *source = swap.sourceCellPosition.get(), *target = swap.targetCellPosition.get();
        if ((source == &first && target == &second) || (source == &second && target == &first))
            return showSwapHint(swap);
    }
}

void FMInGameCycleController::showSwapHint(const ShuffleDescription& swap) {
    auto& [source, target, chain, isCombo] = swap;
    hinted_ = chain;
    // hideHint resets what hinted_ lists, so source and target are added when the chain lacks
    // them.
    for (auto& position : {source, target})
        if (!std::ranges::count(hinted_, position)) hinted_.push_back(position);
    // Source and target nod towards each other: from (2, 1) to (2, 0) the source gets (0, -1), the
    // target (0, 1) and the others zero.
    IntVector2 way = IntVector2(*target) - IntVector2(*source);
    for (auto& position : hinted_)
        if (position->block())
            position->block()->showHint(std::ranges::count(chain, position) > 0, position == source ? way
                                                                                 : position == target
                                                                                     ? IntVector2{} - way
                                                                                     : IntVector2{});
    // The chain lists cells as they are before the swap; with source and target exchanged it tells
    // where the match would be, so A, B, source becomes A, B, target.
    CellPositions match;
    for (auto& position : chain)
        match.push_back(position == source ? target : position == target ? source : position);
    hintShown.raise(isCombo ? CellPositions{source, target} : match);
}

// The blocks are found by position, so this has to run before a swap moves them, as processShuffle
// does. The event comes even when no hint was shown.
void FMInGameCycleController::hideHint() {
    for (auto& position : std::exchange(hinted_, {}))
        if (position->block()) position->block()->hideHint();
    hintHidden.raise();
}

}
