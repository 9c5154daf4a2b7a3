// Shows the water of a board, and its belts as rafts on it.
#pragma once

#include "level/board/InGameGrid.h"

namespace game {

class WaterTiles {
public:
    static void build(const InGameGrid& grid, const Ref<SceneNode>& parent);
};

}
