/*
 * Puts a list of blocks into one position. setBlocks() locks the position, clears the old stack if
 * asked, hands the list to one of the two static methods and then shows the effect, if there is
 * one. Both methods link blocks through their decorated block, so that an outer block covers the
 * next one in.
 */
#include "level/generation/BlockSetter.h"

#include "level/board/InGameGrid.h"

namespace game {

DESCRIBE(BlockSetter) {
    d.field("removeOldBlocks", &BlockSetter::removeOldBlocks);
    d.field("setOnTop", &BlockSetter::setOnTop);
    d.field("silentDestroy", &BlockSetter::silentDestroy);
    d.field("fx", &BlockSetter::fx);
}

void BlockSetter::setBlocks(const BlockList& blocks, CellPosition& dstCellPos) {
    if (blocks.empty() || !dstCellPos.hasCell()) return;
    // Held until the method returns, so clearing, placing and the effect happen under one lock.
    Lock lock = dstCellPos.lock();
    if (removeOldBlocks)
        for (auto& block : dstCellPos.blockStack()) block->destroySelf(silentDestroy);
    if (setOnTop)
        addBlockOnTop(blocks, dstCellPos);
    else
        addBlockUnderBottom(blocks, dstCellPos);
    if (!fx) return;
    auto grid = InGameGrid::live()->node();
    if (!fxPool) fxPool = std::make_shared<ObjectPool>(fx, grid);
    fxPool->getObject<PoolableScriptlet>(grid)->node()->setPosition(dstCellPos.node()->position());
}

void BlockSetter::addBlockOnTop(const BlockList& blocks, CellPosition& dstCellPos) {
    if (!dstCellPos.hasCell()) return;
    // Backwards, because each block covers the one before: of {ice, colour}, colour is set first
    // and ice then covers it.
    for (size_t i = blocks.size(); i-- > 0;) {
        if (!blocks[i]) continue;
        auto covered = dstCellPos.setBlock(blocks[i]);
        if (covered) blocks[i]->setDecoratedBlock(covered);
    }
}

void BlockSetter::addBlockUnderBottom(const BlockList& blocks, CellPosition& dstCellPos) {
    if (!dstCellPos.hasCell()) return;
    for (auto& block : blocks) {
        if (!block) continue;
        // Looked up anew for each block: of {ice, colour}, ice goes under the old innermost block,
        // then colour under ice.
        if (auto last = dstCellPos.getLastDecoratedBlock())
            last->setDecoratedBlock(block);
        else
            dstCellPos.setBlock(block);
    }
}

}
