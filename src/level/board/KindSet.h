// The kinds of blocks that an obstacle works on: plain colours unless it says otherwise.
#pragma once

#include "level/board/GridOperationsHelper.h"

namespace game {

struct KindSet {
    std::vector<std::string> views = BlockModel::basicColoredViews;
    // What must be the same as in their models; none: everything.
    std::shared_ptr<BlockModelComparisonMask> mask = {};

    GridOperationsHelper::Ids ids(const InGameGrid& grid) const; // of the models in the level's bank
    bool has(const CellPosition& position) const;                // its outermost block is of these
};

}
