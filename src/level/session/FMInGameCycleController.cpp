#include "level/session/FMInGameCycleController.h"

#include "level/blocks/bonus/BonusPlacer.h"
#include "level/blocks/bonus/MagicCandyBlock.h"
#include "level/blocks/bonus/MulticolorBlock.h"
#include "level/blocks/combos/BaseShuffleComboFactoryController.h"
#include "level/matching/GridMixer.h"
#include "level/params/ShuffleTweenController.h"
#include "level/session/grid/GridShuffleOperations.h"

namespace game {

DESCRIBE(FMInGameCycleController) {
    d.base<BaseInGameCycleController>();
    d.field("autoMatchingDelay", &FMInGameCycleController::autoMatchingDelay);
    d.field("delayAutoMatchOnShuffle", &FMInGameCycleController::delayAutoMatchOnShuffle);
}

std::vector<ShuffleFigureModel> FMInGameCycleController::FigureModels() {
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

void FMInGameCycleController::loadBoard(std::shared_ptr<LvlModel> lvl) {
    loadLvl(std::move(lvl));
    preWin_ = node()->add<RuxaPreWinExploder>();
    preWin_->Init(this);
    blockChainDamager_ = std::make_unique<BlockChainDamager>(Grid(), FigureModels());
    blockChainDamager_->OnBeforeDestroyBlockChains.add(
        {this, [this](const CellPositions& positions) { OnBeforeDestroyBlockChains.raise(positions); }});
    matchesProcessor_ = std::make_unique<MatchesProcessor>(autoMatchingDelay, Grid(), *blockChainDamager_);
    input_ = node()->add<GridInputController>();
    input_->Init(Grid(), InputLock());
    input_->finishSelectionEventHandler.add({this, &FMInGameCycleController::Swap});
    input_->doubleTapUsedEvent.add({this, &FMInGameCycleController::Fire});
}

void FMInGameCycleController::onFrame() {
    if (CurrentInGameState() == InGameState::resumed) matchesProcessor_->DoAutoMatches();
    BaseInGameCycleController::onFrame();
}

bool FMInGameCycleController::CanSomethingHappen() const {
    return !matchesProcessor_->GridAnalyzed() || BaseInGameCycleController::CanSomethingHappen();
}

bool FMInGameCycleController::Swap(Ref<CellPosition> first, Ref<CellPosition> second) {
    // Into a free place only when nothing else is on its way there.
    bool isPush = !second->block() && !BaseInGameCycleController::CanSomethingHappen();
    if (!IsUserInterventionAwating() || !first->IsOrthogonalNeighbourOf(*second) ||
        !(isPush ? GridShuffleOperations::IsPushAvailable(*first, *second)
                 : GridShuffleOperations::IsShuffleAvailable(*first, *second)))
        return false;
    startSteplet(processShuffle(first, second));
    return true;
}

void FMInGameCycleController::Fire(Ref<CellPosition> bonus) {
    if (!IsUserInterventionAwating() || !GridShuffleOperations::ValidateShuffleCellPosition(*bonus)) return;
    bool needsPartner = bool(bonus->block().as<MulticolorBlock>());
    ActionSequenceStarted.raise();
    DamagingManager_()->DamageCellPositions({bonus}, needsPartner ? DamageType::Boost : DamageType::Match3);
    finishStep(UserIntervention::gridModification);
}

Steplet FMInGameCycleController::processShuffle(Ref<CellPosition> first, Ref<CellPosition> second) {
    Lock input = LockInput();
    HideHint();
    double quiet = delayAutoMatchOnShuffle + double(ShuffleTweenController::Instance()->shuffleDuration);
    matchesProcessor_->DelayAutoMatches(quiet);
    ConfirmActivityFor(quiet);
    co_yield shuffle(first, second, false);

    if (!first->block() && second->block().as<MagicCandyBlock>()) {
        ActionSequenceStarted.raise();
        DamagingManager_()->DamageCellPositions({second}, DamageType::Match3);
        finishStep(UserIntervention::gridModification);
        co_return;
    }
    auto combo = BaseShuffleComboFactoryController::CreateCombos(second, first);
    auto figures = blockChainDamager_->findBlockChains(*first, *second);
    if (figures.empty() && !combo) {
        co_yield shuffle(second, first, true);
        co_return;
    }
    ActionSequenceStarted.raise();
    if (combo) {
        for (auto& figure : figures) combo->RemoveCellPositions(figure.cellPositions);
        combo->Activate();
    }
    blockChainDamager_->tryDestroyBlockChains(std::move(figures), first, second);
    finishStep(UserIntervention::gridModification);
}

Steplet FMInGameCycleController::shuffle(Ref<CellPosition> first, Ref<CellPosition> second, bool goesBack) {
    float duration = ShuffleTweenController::Instance()->shuffleDuration;
    ConfirmActivityFor(double(duration));
    Lock locks[] = {first->lock(), second->lock()};
    LifeRef<Block> blocks[] = {first->block(), second->block()};
    for (auto& block : blocks)
        if (block) block->OnShuffleStarted();
    ShuffleStarted.raise(first, second, goesBack);
    Grid()->shuffleBlocks(*first, *second, double(duration));
    while (!first->isTweenCompleted() || !second->isTweenCompleted()) co_yield nullptr;
    for (auto& block : blocks)
        if (block) block->OnShuffleEnded();
}

void FMInGameCycleController::onBoardAtRest() {
    if (Grid()->HasNextSector() && targetsLeftInSector() <= Grid()->Level().SectorTransitionThreshold)
        return Grid()->GoToNextSector();
    swaps_ = SwapSearch(*blockChainDamager_, Grid()->currentSector()).All();
    AvailableShufflesChanged.raise();
    if (swaps_.empty() && FireableBonuses().empty()) startSteplet(mix());
}

CellPositions FMInGameCycleController::FireableBonuses() const {
    auto positions = Grid()->currentSector().allCellPositionList();
    std::erase_if(positions, [](auto& position) {
        return !GridShuffleOperations::ValidateShuffleCellPosition(*position) ||
               !position->block()->isDoubleTapDamaged;
    });
    return positions;
}

// What the goals still want from here and what no generator brings.
int FMInGameCycleController::targetsLeftInSector() const {
    int left = 0;
    for (auto& goal : CurrentWinConditions())
        for (auto& position : Grid()->currentSector().allCellPositionList()) {
            if (goal->IsCell())
                for (auto& cell : position->cells()) left += goal->IsMatchedTarget(cell->cellModel->View);
            else
                for (auto& block : position->BlockStack())
                    left += !block->blockModel->IsBasicColored() &&
                            goal->IsMatchedTarget(block->blockModel->View);
        }
    return left;
}

Steplet FMInGameCycleController::mix() {
    Lock input = LockInput();
    auto pause = CollapseSolver_()->Pause();
    GridMixer mixer(*Grid(), *blockChainDamager_);
    bool isPlayable = mixer.Mix();
    GridShuffled.raise();
    double seconds = mixer.Fly();
    ConfirmActivityFor(seconds);
    co_yield Seconds{seconds};
    if (isPlayable) co_return;
    // No order helps, but a bonus does.
    auto places = BonusPlacer::Places(*Grid());
    places.empty() ? GoToLose() : BonusPlacer::Place(*places[0], "fireworkBlockView");
}

void FMInGameCycleController::ShowHint() {
    auto best = std::ranges::max_element(swaps_, {}, [](auto& swap) { return swap.ShuffleChain.size(); });
    if (best != swaps_.end()) return showHint(*best);
    hinted_ = FireableBonuses();
    for (auto& position : hinted_) position->block()->ShowHint(false, {});
}

void FMInGameCycleController::ShowConcreteHint(const CellPosition& first, const CellPosition& second) {
    HideHint();
    for (auto& swap : swaps_) {
        const CellPosition *source = swap.SourceCellPosition.get(), *target = swap.TargetCellPosition.get();
        if ((source == &first && target == &second) || (source == &second && target == &first))
            return showHint(swap);
    }
}

void FMInGameCycleController::showHint(const ShuffleDescription& swap) {
    auto& [source, target, chain, isCombo] = swap;
    hinted_ = chain;
    for (auto& position : {source, target})
        if (!std::ranges::count(hinted_, position)) hinted_.push_back(position);
    IntVector2 way = IntVector2(*target) - IntVector2(*source);
    for (auto& position : hinted_)
        if (position->block())
            position->block()->ShowHint(std::ranges::count(chain, position) > 0, position == source ? way
                                                                                 : position == target
                                                                                     ? IntVector2{} - way
                                                                                     : IntVector2{});
}

void FMInGameCycleController::HideHint() {
    for (auto& position : std::exchange(hinted_, {}))
        if (position->block()) position->block()->HideHint();
}

}
