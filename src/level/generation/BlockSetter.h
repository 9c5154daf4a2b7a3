// Puts new blocks into a position as a stack, the first of the list outermost. Missing blocks are skipped; without blocks or
// ground nothing happens.
//
//   BlockSetter{.removeOldBlocks = true}.setBlocks({ice, colour}, position);
#pragma once

#include "core/registry/ObjectPool.h"
#include "level/board/CellPosition.h"

namespace game {

using BlockList = std::vector<LifeRef<Block>>;

struct BlockSetter {
    bool removeOldBlocks = false;
    bool setOnTop = false; // over what stands there, else under it
    bool silentDestroy = false;
    Ref<PoolableScriptlet> fx = {};          // the template of an effect that is shown there
    std::shared_ptr<ObjectPool> fxPool = {}; // made when it is needed

    void setBlocks(const BlockList& blocks, CellPosition& dstCellPos);

    static void addBlockOnTop(const BlockList& blocks, CellPosition& dstCellPos);
    static void addBlockUnderBottom(const BlockList& blocks, CellPosition& dstCellPos);

    static void describe(Describe<BlockSetter>&);
};

}
