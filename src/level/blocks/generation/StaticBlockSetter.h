// Puts new blocks into a position as a stack, the first of the list outermost. Missing blocks are skipped; without blocks or
// ground nothing happens.
#pragma once

#include "level/session/grid/CellPosition.h"

namespace game {

using BlockList = std::vector<LifeRef<Block>>;

struct BlockSettings {
    bool removeOldBlocks = false;
    bool setOnTop = false; // over what stands there, else under it
    bool silentDestroy = false;
};

class StaticBlockSetter {
public:
    static void SetBlocks(const BlockList& blocks, CellPosition& dstCellPos, BlockSettings settings);
    static void AddBlockOnTop(const BlockList& blocks, CellPosition& dstCellPos);
    static void AddBlockUnderBottom(const BlockList& blocks, CellPosition& dstCellPos);
};

}
