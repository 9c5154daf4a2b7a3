// Edits and look-ups that obstacles share, on stacks of blocks. Models are given by their ids in the level's bank.
#pragma once

#include "level/board/InGameGrid.h"

namespace game {

class GridOperationsHelper {
public:
    using Ids = std::set<int>;

    // Over everything that stands there, or under the parent.
    static void insertBlock(CellPosition& position, const LifeRef<Block>& targetBlock,
                            const LifeRef<Block>& parentBlock = {});
    // A new block comes out there and is collected at once. It never stands on the board.
    static void collectFrom(CellPosition& position, const std::shared_ptr<const BlockModel>& model,
                            Vec2 offset = {});
    static void cleanUpBlockStack(CellPosition& position); // leaves the outermost one

    // Only the outermost blocks count, unless isAnyBlock.
    static std::vector<LifeRef<Block>> getCellPositionBlocksByIds(const CellPosition& position,
                                                                  const Ids& ids, bool isAnyBlock);
    // Of the played sector.
    static std::vector<LifeRef<Block>> getBlocksByIds(const InGameGrid& grid, const Ids& ids,
                                                      bool isAnyBlock);
    static CellPositions getCellPositionsByBlocksIds(const InGameGrid& grid, const Ids& ids,
                                                     bool isAnyBlock); // without locked ones

    // Of all models in the bank that equal one of these, each in the properties of its mask. Masks count only if there is
    // one for every model; a null one means all properties.
    static Ids getBlocksByMask(const BlockModelBank& bank,
                               const std::vector<std::shared_ptr<BlockModel>>& models,
                               const std::vector<std::shared_ptr<BlockModelComparisonMask>>& masks = {});
};

}
