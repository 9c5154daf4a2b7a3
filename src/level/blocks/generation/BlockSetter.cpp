/*
 * Places a list of blocks over or under the stack in a position, after clearing that stack if
 * asked, and then shows an effect there. The position stays locked throughout.
 */
#include "level/blocks/generation/BlockSetter.h"

#include "level/session/grid/InGameGrid.h"

namespace game {

DESCRIBE(BlockSetter) {
    d.field("removeOldBlocks", &BlockSetter::removeOldBlocks);
    d.field("setOnTop", &BlockSetter::setOnTop);
    d.field("silentDestroy", &BlockSetter::silentDestroy);
    d.field("fx", &BlockSetter::fx);
}

void BlockSetter::setBlocks(const BlockList& blocks, CellPosition& dstCellPos) {
    if (blocks.empty() || !dstCellPos.HasCell()) return;
    Lock lock = dstCellPos.lock();
    if (removeOldBlocks)
        for (auto& block : dstCellPos.BlockStack()) block->destroySelf(silentDestroy);
    if (setOnTop)
        AddBlockOnTop(blocks, dstCellPos);
    else
        AddBlockUnderBottom(blocks, dstCellPos);
    if (!fx) return;
    auto grid = InGameGrid::Live()->node();
    // The pool is made on first use and kept, so later calls reuse its effect objects.
    if (!fxPool) fxPool = std::make_shared<ObjectPool>(fx, grid);
    fxPool->getObject<PoolableScriptlet>(grid)->node()->setPosition(dstCellPos.node()->position());
}

void BlockSetter::AddBlockOnTop(const BlockList& blocks, CellPosition& dstCellPos) {
    if (!dstCellPos.HasCell()) return;
    // Backwards, so that the first of the list ends outermost: A and B over C go in as B, then A,
    // and give A, B, C.
    for (size_t i = blocks.size(); i-- > 0;) {
        if (!blocks[i]) continue;
        auto covered = dstCellPos.SetBlock(blocks[i]);
        // SetBlock returns what stood there before; linking it keeps it in the stack beneath the
        // new block.
        if (covered) blocks[i]->setDecoratedBlock(covered);
    }
}

void BlockSetter::AddBlockUnderBottom(const BlockList& blocks, CellPosition& dstCellPos) {
    if (!dstCellPos.HasCell()) return;
    for (auto& block : blocks) {
        if (!block) continue;
        // The innermost block is looked up anew each time, so A and B under C give C, A, B. In an
        // empty position the first block becomes the outermost.
        if (auto last = dstCellPos.GetLastDecoratedBlock())
            last->setDecoratedBlock(block);
        else
            dstCellPos.SetBlock(block);
    }
}

}
