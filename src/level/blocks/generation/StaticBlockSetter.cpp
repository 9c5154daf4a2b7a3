/*
 * Stacks blocks as the settings of each call say, holding the position's lock while old blocks go
 * and new ones come. It keeps no state between calls.
 */
#include "level/blocks/generation/StaticBlockSetter.h"

namespace game {

void StaticBlockSetter::SetBlocks(const BlockList& blocks, CellPosition& dstCellPos, BlockSettings settings) {
    if (blocks.empty() || !dstCellPos.HasCell()) return;
    Lock lock = dstCellPos.lock();
    // Old blocks are destroyed before the new ones join, or the new ones would be destroyed with
    // them.
    if (settings.removeOldBlocks)
        for (auto& block : dstCellPos.BlockStack()) block->destroySelf(settings.silentDestroy);
    if (settings.setOnTop)
        AddBlockOnTop(blocks, dstCellPos);
    else
        AddBlockUnderBottom(blocks, dstCellPos);
}

void StaticBlockSetter::AddBlockOnTop(const BlockList& blocks, CellPosition& dstCellPos) {
    if (!dstCellPos.HasCell()) return;
    // The last of the list is set first and each earlier one covers it, which keeps the list's
    // order from the outside in.
    for (size_t i = blocks.size(); i-- > 0;) {
        if (!blocks[i]) continue;
        auto covered = dstCellPos.SetBlock(blocks[i]);
        if (covered) blocks[i]->setDecoratedBlock(covered);
    }
}

void StaticBlockSetter::AddBlockUnderBottom(const BlockList& blocks, CellPosition& dstCellPos) {
    if (!dstCellPos.HasCell()) return;
    for (auto& block : blocks) {
        if (!block) continue;
        // Each block added becomes the innermost, and the next one hangs below it.
        if (auto last = dstCellPos.GetLastDecoratedBlock())
            last->setDecoratedBlock(block);
        else
            dstCellPos.SetBlock(block);
    }
}

}
