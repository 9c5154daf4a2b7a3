#include "level/session/FMInGameCycleController.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Random.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "level/blocks/bonus/MulticolorBlock.h"
#include "level/blocks/combos/BaseShuffleComboFactoryController.h"
#include "level/params/ShuffleAnimationController.h"
#include "level/session/build/BlockFactoryController.h"
#include "level/session/grid/GridShuffleOperations.h"

namespace game {

DESCRIBE(FMInGameCycleController) {
    d.base<BaseInGameCycleController>();
    d.field("shuffleDuration", &FMInGameCycleController::shuffleDuration);
    d.field("autoMatchingDelay", &FMInGameCycleController::autoMatchingDelay);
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
    auto input = node()->add<GridInputController>();
    input->Init(Grid(), InputLock());
    input->finishSelectionEventHandler.add({this, &FMInGameCycleController::Swap});
    input->doubleTapUsedEvent.add({this, &FMInGameCycleController::Fire});
}

void FMInGameCycleController::onFrame() {
    if (CurrentInGameState() == InGameState::resumed) matchByItself();
    BaseInGameCycleController::onFrame();
}

bool FMInGameCycleController::CanSomethingHappen() const {
    return matchedChange_ != Grid()->Changes() || BaseInGameCycleController::CanSomethingHappen();
}

bool FMInGameCycleController::Swap(Ref<CellPosition> first, Ref<CellPosition> second) {
    if (!IsUserInterventionAwating() || !GridShuffleOperations::IsShuffleAvailable(*first, *second) ||
        !first->IsOrthogonalNeighbourOf(*second))
        return false;
    startSteplet(processShuffle(first, second));
    return true;
}

void FMInGameCycleController::Fire(Ref<CellPosition> bonus) {
    if (!IsUserInterventionAwating() || !GridShuffleOperations::ValidateShuffleCellPosition(*bonus)) return;
    bool needsPartner = bool(bonus->block().as<MulticolorBlock>());
    DamagingManager_()->DamageCellPositions({bonus}, needsPartner ? DamageType::Boost : DamageType::Match3);
    finishStep(UserIntervention::gridModification);
}

Steplet FMInGameCycleController::processShuffle(Ref<CellPosition> first, Ref<CellPosition> second) {
    Lock input = LockInput();
    ConfirmActivityFor(shuffleDuration);
    ShuffleStarted.raise(first, second, false);
    co_yield shuffle(first, second);

    auto combo = BaseShuffleComboFactoryController::CreateCombos(second, first);
    auto figures = blockChainDamager_->findBlockChains(*first, *second);
    if (figures.empty() && !combo) {
        ConfirmActivityFor(shuffleDuration);
        ShuffleStarted.raise(second, first, true);
        co_yield shuffle(second, first);
        co_return;
    }
    if (combo) {
        for (auto& figure : figures) combo->RemoveCellPositions(figure.cellPositions);
        combo->Activate();
    }
    blockChainDamager_->tryDestroyBlockChains(std::move(figures));
    finishStep(UserIntervention::gridModification);
}

Steplet FMInGameCycleController::shuffle(Ref<CellPosition> first, Ref<CellPosition> second) {
    Lock locks[] = {first->lock(), second->lock()};
    Grid()->shuffleBlocks(*first, *second, shuffleDuration);
    while (!first->isTweenCompleted() || !second->isTweenCompleted()) co_yield nullptr;
}

void FMInGameCycleController::matchByItself() {
    if (Time::now() < nextAutoMatchTime_ || matchedChange_ == Grid()->Changes() || !CollapseSolver_()) return;
    nextAutoMatchTime_ = Time::now() + autoMatchingDelay;
    matchedChange_ = Grid()->Changes();
    auto figures = blockChainDamager_->findBlockChains();
    size_t found = figures.size();
    std::erase_if(figures, [&](const ShuffleFigure& figure) { return isFedByItsColour(figure); });
    if (figures.size() < found) matchedChange_ = -1; // look again when that has landed
    blockChainDamager_->tryDestroyBlockChains(std::move(figures));
}

// A block of the same kind is about to join.
bool FMInGameCycleController::isFedByItsColour(const ShuffleFigure& figure) const {
    return std::ranges::any_of(figure.cellPositions, [&](auto& position) {
        auto source = position->cpFallFrom;
        for (size_t steps = 12; source && steps > 0 && !source->block(); --steps) source = source->cpFallFrom;
        return source && source->block() && source->block()->isCollapsing() &&
               source->block()->blockModel->View == position->block()->blockModel->View;
    });
}

void FMInGameCycleController::onBoardAtRest() {
    if (Grid()->HasNextSector() && targetsLeftInSector() <= Grid()->Level().SectorTransitionThreshold)
        return Grid()->GoToNextSector();
    swaps_ = SwapSearch(*Grid()).All();
    if (swaps_.empty()) startSteplet(mix());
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
    std::vector<Ref<CellPosition>> places;
    for (auto& position : Grid()->currentSector().allCellPositionList())
        if (GridShuffleOperations::ValidateShuffleCellPosition(*position) &&
            !std::ranges::count(Grid()->Level().ReshuffleIgnoredPositions, IntVector2(*position)))
            places.push_back(position);
    std::vector<std::pair<LifeRef<Block>, Vec3>> before;
    for (auto& position : places) before.push_back({position->block(), position->node()->position()});
    std::vector<size_t> order(places.size());
    std::iota(order.begin(), order.end(), 0);
    for (int tries = 0; tries < 100; ++tries) {
        for (auto& position : places) position->SetBlock(nullptr);
        // Each goes to the place of the next, so none stays.
        Random::shared().shuffle(order);
        for (size_t i = 0; i < order.size(); ++i)
            places[order[(i + 1) % order.size()]]->SetBlock(before[order[i]].first);
        if (blockChainDamager_->findBlockChains().empty() && SwapSearch(*Grid()).Any()) break;
    }
    GridShuffled.raise();
    double seconds = 0;
    Vec2 centre = Grid()->currentSector().sectorRect().centre();
    for (auto& [block, place] : before) {
        block->node()->setPosition(place);
        seconds = std::max(seconds, ShuffleAnimationController::Instance()->ApplyShuffleRotateAnimation(
                                        block->node(), block->cellPosition->node()->position().xy(), centre));
    }
    ConfirmActivityFor(seconds);
    co_yield Seconds{seconds};
    for (auto& position : places) position->block()->node()->setLocalPosition({});
}

void FMInGameCycleController::ShowHint() {
    auto best = std::ranges::max_element(swaps_, {}, [](auto& swap) { return swap.ShuffleChain.size(); });
    if (best == swaps_.end()) return;
    hinted_ = *best;
    auto& [source, target, chain, isCombo] = hinted_;
    for (auto& position : chain)
        if (position->block()) position->block()->ShowHint(true, {});
    if (source->block()) source->block()->ShowHint(false, IntVector2(*target) - IntVector2(*source));
    if (target->block()) target->block()->ShowHint(false, IntVector2(*source) - IntVector2(*target));
}

void FMInGameCycleController::HideHint() {
    for (auto& position : hinted_.ShuffleChain)
        if (position->block()) position->block()->HideHint();
    for (auto& position : {hinted_.SourceCellPosition, hinted_.TargetCellPosition})
        if (position && position->block()) position->block()->HideHint();
    hinted_ = {};
}

}
