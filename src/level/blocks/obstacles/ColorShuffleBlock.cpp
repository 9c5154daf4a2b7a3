/*
 * Counts finished moves and, when a period is up, swaps the block underneath for one of another
 * colour. Each finished move calls onMove, which asks next for a model and hands it to the steplet
 * change; that waits and then does the swap. nextId_ keeps the choice between calls, so a caller
 * who asks next beforehand gets the same answer as the change itself, as long as that colour is
 * still possible.
 */
#include "level/blocks/obstacles/ColorShuffleBlock.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/board/AbstractInGameCycleController.h"
#include "level/board/BlockFactoryController.h"
#include "level/board/InGameGrid.h"
#include "level/board/Pick.h"
#include "models/elements/BlockKinds.h"

namespace game {

DESCRIBE(ColorShuffleBlock) {
    d.base<Block>().implements<ICountdown>().tag(elementType, "colorShuffleBlock");
}

void ColorShuffleBlock::setBlockModel(std::shared_ptr<const BlockModel> model) {
    Block::setBlockModel(std::move(model));
    nextId_ = 0;
    moves_ = {std::max(1, static_cast<const ColorShuffleBlockModel&>(*blockModel).colorShufflePeriod), 0};
    if (auto session = S::di<AbstractInGameCycleController>())
        session->moveFinished.add({this, &ColorShuffleBlock::onMove});
}

std::shared_ptr<const BlockModel> ColorShuffleBlock::next() {
    auto source = cellPosition ? cellPosition->getLastDecoratedBlock() : nullptr;
    // A copy, so that erasing from it leaves the shared model as it is.
    auto ids = static_cast<const ColorShuffleBlockModel&>(*blockModel).availableBlocks;
    // With ids 1, 2 and 3 and a source of 2, the choice is between 1 and 3. A source whose id
    // isn't listed gives null.
    bool isKnown = source && std::erase(ids, source->blockModel->id) > 0;
    if (!isKnown || ids.empty()) return nullptr;
    // An earlier choice stands until it drops out of the list, as it does once the source has that
    // very id.
    if (!std::ranges::count(ids, nextId_)) nextId_ = pick(ids);
    return InGameGrid::live()->blockBank().getModelById(nextId_);
}

void ColorShuffleBlock::onMove() {
    if (!cellPosition || !cellPosition->isInActiveSector()) return;
    bool isTime = moves_.next();
    onBlockDataChanged();
    if (!isTime || cellPosition->isLock() || isCollapsing()) return;
    if (auto model = next()) startSteplet(change(model));
}

Steplet ColorShuffleBlock::change(std::shared_ptr<const BlockModel> into) {
    // Lives in the coroutine until it ends, so the position stays locked during the wait and
    // onMove starts no second change there.
    Lock stay = cellPosition->lock();
    S::di<AbstractInGameCycleController>()->confirmActivityFor(changing);
    co_yield Seconds{changing};
    // Looked up after the wait, because the block underneath may have changed or gone in the
    // meantime.
    auto source = cellPosition->getLastDecoratedBlock();
    if (!source || !source->decorator()) co_return;
    // The new block takes the old one's place first; the old one is destroyed when it is no longer
    // attached.
    source->decorator()->setDecoratedBlock(S::di<BlockFactoryController>()->createBlock(into));
    source->destroySelf(true);
}

}
