/*
 * Turns groups of linked blocks into figures and then damages the positions of these figures. The
 * finder yields a group, the selector picks a figure from it, and getShuffleFigure() drops the
 * figure if it is too small for one of its blocks. When destroying, a figure without a rule for
 * new blocks is damaged at once. With a rule, the bonus blocks are made first, and a steplet
 * gathers the plain blocks, damages the positions and only then sets the bonus.
 */
#include "level/matching/BlockChainDamager.h"

#include "core/log/DebugConsole.h"
#include "core/registry/SceneComponentProvider.h"
#include "level/board/AbstractInGameCycleController.h"
#include "level/board/DamagingManager.h"
#include "level/params/BonusCellPositionDamagingControllerParams.h"

namespace game {

namespace {

void confirmActivityFor(double seconds) {
    if (auto session = S::di<AbstractInGameCycleController>()) session->confirmActivityFor(seconds);
}

// What lies under something else stays where it is.
bool validateAsFlyingBlock(const LifeRef<Block>& block) {
    return block && block->dynamic() && !block->isCollapsing() && block->blockModel->isBasicColored();
}

bool isPlain(const Block& block) { return !block.decoratedBlock() && block.blockModel->isBasicColored(); }

// A bonus replaces what the match leaves at its place. Here that is nothing but a plain block.
bool isFreedByMatch(const CellPosition& position) {
    // Goes from the outermost block inwards, as far as one hit reaches: through each layer that
    // lets damage pass, up to the first that doesn't. Each of these must be on its last life, and
    // what remains below may only be a plain block. A cover with one life over a plain block
    // passes, one with two lives does not. An empty position counts as freed.
    for (auto block = position.block(); block; block = block->decoratedBlock()) {
        if (block->lifeCount != 1) return false;
        if (!block->damageBypass()) return !block->decoratedBlock() || isPlain(*block->decoratedBlock());
    }
    return true;
}

void applyFlying(Block& block, const CellPosition& place) {
    auto params = BonusCellPositionDamagingControllerParams::instance();
    if (block.view) {
        block.view->useExplosionsOnDeath = block.view->useAnimationOnDeath = false;
        block.view->isGathering = true;
    }
    Tween::move(block.node(), place.node()->position(), params->gatheringDuration)
        .ease(params->gatheringAnimCurve);
}

// The place of the bonus is the last of the positions, so that it is hit first.
Steplet elementsGathering(Ref<DamagingManager> damaging, CellPositions positions, ShuffleFigure figure,
                          BlockList bonusBlocks) {
    auto params = BonusCellPositionDamagingControllerParams::instance();
    constexpr double rest = 0.3; // seconds for what follows
    // The session is kept active for the whole of the flight and the damage, with some time to
    // spare, as the steplet spends part of this just waiting.
    confirmActivityFor(params->delayAfterTargetDamage + params->gatheringDuration + rest);
    auto place = positions.back();
    // Held in a local of the coroutine, so it lasts through the waits until the steplet ends.
    auto locks = lockAll(positions);
    int flying = 0;
    for (auto& position : positions) {
        if (!validateAsFlyingBlock(position->block())) continue;
        applyFlying(*position->block(), *place);
        // Keeps damage off the block while it flies. The flag has to be lifted again below, before
        // the figure's own damage.
        position->isDamageForbidden = true;
        ++flying;
    }
    // A single flying block has nothing to gather with, so the damage follows without a wait.
    if (flying > 1) co_yield Seconds{params->gatheringWaitDuration};
    for (auto& position : positions) position->isDamageForbidden = false;
    DamageOptions options{.makeCarpet = {}, .fullDelay = false};
    co_yield damaging->damageCellPositionsSteplet(positions, DamageType::Match3, options);
    // A copy, so that the change to silentDestroy below holds for this figure only and doesn't
    // reach the model.
    auto setter = figure.figureModel->blockSetter;
    if (place->block() && !isPlain(*place->block())) setter.silentDestroy = false; // it counts as hit
    // Comes after the damage has run its course, otherwise the new bonus would be hit by the match
    // that made it.
    setter.setBlocks(bonusBlocks, *place);
    for (auto& block : bonusBlocks) block->onGenerated();
}

}

ShuffleFigure BlockChainDamager::getShuffleFigure(GridConnectedComponentFinder::Component group,
                                                  const CellPosition* first, const CellPosition* second) {
    if (group.empty()) return {};
    auto figure = figureSelector_.findShuffleFigure(group);
    bool isTooSmall = std::ranges::any_of(figure.cellPositions, [&](auto& position) {
        // In a tried swap the blocks have not moved, so the demand of the block that would come to
        // `first` is read at `second`, and the other way round.
        auto* place = position.get() == first ? second : position.get() == second ? first : position.get();
        // One block is enough to refuse the figure: if it asks for a chain of 4, a figure of 3
        // positions is dropped.
        return int(figure.cellPositions.size()) < place->block()->minBlockInBlockChain();
    });
    return isTooSmall ? ShuffleFigure() : figure;
}

std::vector<ShuffleFigure> BlockChainDamager::findBlockChainsOfSwap(const GridSector& sector,
                                                                    const CellPosition& first,
                                                                    const CellPosition& second) {
    std::vector<ShuffleFigure> figures;
    // Each cell is searched as if it held its partner's block. The group is made into a figure
    // before the next search, which uses the finder's buffer again.
    for (auto [cell, partner] : {std::pair(&first, &second), std::pair(&second, &first)})
        if (auto figure = getShuffleFigure(ccFinder_.getBlockConnectedComponent(sector, *cell, partner),
                                           &first, &second))
            figures.push_back(std::move(figure));
    return figures;
}

std::vector<ShuffleFigure> BlockChainDamager::findBlockChains(const CellPosition& firstCell,
                                                              const CellPosition& secondCell) {
    std::vector<ShuffleFigure> figures;
    for (const CellPosition* cell : {&firstCell, &secondCell}) {
        // If the first figure already holds the second cell, searching from there would report the
        // same match twice.
        bool isKnown = !figures.empty() &&
                       std::ranges::any_of(figures[0].cellPositions, [&](auto& one) { return one == cell; });
        if (isKnown) continue;
        if (auto figure =
                getShuffleFigure(ccFinder_.getBlockConnectedComponent(grid_->currentSector(), *cell)))
            figures.push_back(std::move(figure));
    }
    return figures;
}

std::vector<ShuffleFigure> BlockChainDamager::findBlockChains(const GridSector& sector) {
    std::vector<ShuffleFigure> figures;
    for (auto group : ccFinder_.getAllBlockConnectedComponents(sector))
        if (auto figure = getShuffleFigure(group)) figures.push_back(std::move(figure));
    return figures;
}

bool BlockChainDamager::checkBlockChainExistGlobal() {
    // Stops at the first sector with a match. The finder remembers one sector at a time, so going
    // through several makes it read each anew.
    return std::ranges::any_of(grid_->sectors(),
                               [&](auto& sector) { return !findBlockChains(sector).empty(); });
}

Ref<CellPosition> BlockChainDamager::placeOfBonus(const ShuffleFigure& figure) {
    // The tuple is compared from left to right and true is greater than false. A place that the
    // match frees wins over one that it doesn't, even if its onFrameChange is 90 against 120; that
    // value only decides between places equal in the first two. Needs at least one position, and a
    // block on each.
    auto latest = std::ranges::max_element(figure.cellPositions, {}, [](auto& position) {
        auto& block = *position->block(); // one that nothing holds, if there is one
        return std::tuple(isFreedByMatch(*position), block.dynamic(), block.onFrameChange);
    });
    return *latest;
}

void BlockChainDamager::tryDestroyBlockChains(std::vector<ShuffleFigure> figures, Ref<CellPosition> firstCell,
                                              Ref<CellPosition> secondCell) {
    if (!figures.empty()) confirmActivityFor(0);
    auto damaging = S::di<DamagingManager>();
    for (; !figures.empty(); figures.pop_back()) {
        auto& figure = figures.back();
        auto& positions = figure.cellPositions;
        // Those before may have taken blocks along.
        std::erase_if(positions, [](auto& position) { return !position->block(); });
        if (positions.empty()) continue;
        // Listeners hear of the figure while its blocks are still in place.
        onBeforeDestroyBlockChains.raise(positions);
        auto& rule = figure.figureModel->blockGenerationRule;
        if (!rule) {
            damaging->damageCellPositions(positions, DamageType::Match3);
            continue;
        }
        // Without a swap both cells are null and so never among the positions, which leaves the
        // choice to placeOfBonus().
        auto place = std::ranges::count(positions, firstCell)    ? firstCell
                     : std::ranges::count(positions, secondCell) ? secondCell
                                                                 : placeOfBonus(figure);
        // Must happen before the damage, as the rule is given the block that still stands at the
        // place.
        auto bonusBlocks = rule.createBlocks({place->block()});
        // Moved to the end, where elementsGathering() looks for the place of the bonus.
        std::erase(positions, place);
        positions.push_back(place);
        // The steplet takes positions and figure by value, because the figure is removed from the
        // list right after this while the steplet may still be waiting.
        damaging->startSteplet(elementsGathering(damaging, positions, figure, std::move(bonusBlocks)));
    }
}

}
