// Puts bonuses where plain blocks stand.
#pragma once

#include "level/board/InGameGrid.h"

namespace game {

class BonusPlacer {
public:
    // Where there is room for one in the played sector, in random order.
    static CellPositions places(const InGameGrid& grid);
    // The level needn't know the view. Null: nobody does, as the log says.
    static std::shared_ptr<BlockModel> modelOf(const std::string& view);
    static Ref<Block> place(CellPosition& position, const std::string& view);
    // The same for one that has come flying: nobody greets it.
    static Ref<Block> put(CellPosition& position, const std::string& view);
};

}
