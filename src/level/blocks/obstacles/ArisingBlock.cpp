/*
 * Moves the block up by swapping it with the one above, or takes it off the board from the top.
 * rise only chooses between the steplets climb and escape; each waits until the board around it is
 * quiet and then checks again, since the block may have moved or its neighbours changed meanwhile.
 * A climb that finds its way barred is given up until the next call of rise.
 */
#include "level/blocks/obstacles/ArisingBlock.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/blocks/bonus/BonusEffects.h"
#include "level/board/AbstractInGameCycleController.h"
#include "level/board/InGameGrid.h"

namespace game {

DESCRIBE(ArisingBlock) { d.base<Block>().tag(elementType, "arisingBlock"); }

namespace {

bool isInUse(const CellPosition& position) {
    auto& block = position.block();
    return position.isLock() ||
           (block && (block->isCollapsing() || block->isKindaCollapsing || block->isTweening()));
}

}

void ArisingBlock::setBlockModel(std::shared_ptr<const BlockModel> model) {
    Block::setBlockModel(std::move(model));
    escapes.clear();
}

void ArisingBlock::rise() {
    // The outermost block decides: under one that isn't dynamic it stays where it is.
    if (!cellPosition || !cellPosition->block() || !cellPosition->block()->dynamic()) return;
    // With a gap directly above but ground further up, neither branch applies and it stays.
    if (isOnTop())
        startSteplet(escape());
    else if (cellPosition->cpFallFrom->hasCell())
        startSteplet(climb());
}

bool ArisingBlock::isOnTop() const {
    // Gaps without ground are skipped, so only a column with no ground left above counts as the
    // top.
    auto above = cellPosition->cpFallFrom;
    while (above && !above->hasCell()) above = above->cpFallFrom;
    return !above;
}

// What the player has set off may still hit it.
Steplet ArisingBlock::escape() {
    auto effects = S::di<BonusEffects>();
    while (cellPosition->isLock() || effects->isAtWork()) co_yield nullptr;
    if (!isOnTop()) co_return;
    // Raised while the block still exists, so listeners hear of the escape before it goes.
    escapes.raise();
    destroySelf(true);
}

// Blocks may still fall around it.
Steplet ArisingBlock::climb() {
    co_yield nullptr;
    co_yield nullptr;
    auto session = S::di<AbstractInGameCycleController>();
    auto above = cellPosition->cpFallFrom;
    // An empty place above is worth waiting for only while something can still happen that may
    // fill it.
    while (above && (isInUse(*cellPosition) || isInUse(*above) ||
                     (!above->block() && session->canSomethingHappen()))) {
        co_yield nullptr;
        // Read again each frame, as the block itself may have come to stand elsewhere.
        above = cellPosition->cpFallFrom;
    }
    if (!above || !canPass(*above)) co_return;
    // Both places stay locked until the steplet ends, so the wait at the end keeps them so for the
    // 0.5 s of the swap.
    Lock locks[] = {cellPosition->lock(), above->lock()};
    session->confirmActivityFor(climbing);
    session->grid()->shuffleBlocks(*cellPosition, *above, climbing);
    co_yield Seconds{climbing};
}

bool ArisingBlock::canPass(const CellPosition& above) const {
    // An empty place bars the way too, since climbing is a swap and needs a partner.
    if (!above.hasCell() || !above.block() || cellPosition->blockedByWall(above)) return false;
    auto& model = *above.block()->blockModel;
    return model.isBasicColored() || model.isSecondLevelItem() || model.givesWay;
}

}
