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
    moves_ = {std::max(1, static_cast<const ColorShuffleBlockModel&>(*blockModel).colorShufflePeriod), 0};
    if (auto session = S::di<AbstractInGameCycleController>())
        session->moveFinished.add({this, &ColorShuffleBlock::onMove});
}

void ColorShuffleBlock::onMove() {
    if (!cellPosition || !cellPosition->isInActiveSector()) return;
    bool isTime = moves_.next();
    onBlockDataChanged();
    auto source = cellPosition->getLastDecoratedBlock();
    auto ids = static_cast<const ColorShuffleBlockModel&>(*blockModel).availableBlocks;
    bool isKnown = std::erase(ids, source ? source->blockModel->id : 0) > 0;
    if (!isTime || !isKnown || ids.empty() || cellPosition->isLock() || isCollapsing()) return;
    if (auto model = InGameGrid::live()->blockBank().getModelById(pick(ids))) startSteplet(change(model));
}

Steplet ColorShuffleBlock::change(std::shared_ptr<const BlockModel> into) {
    Lock stay = cellPosition->lock();
    S::di<AbstractInGameCycleController>()->confirmActivityFor(changing);
    co_yield Seconds{changing};
    auto source = cellPosition->getLastDecoratedBlock();
    if (!source || !source->decorator()) co_return;
    source->decorator()->setDecoratedBlock(S::di<BlockFactoryController>()->createBlock(into));
    source->destroySelf(true);
}

}
