#pragma once

#include "level/board/InGameGrid.h"

namespace game {

// Shows the water of a board, and its belts as rafts on it.
class WaterTiles {
public:
    static void build(const InGameGrid& grid, const Ref<SceneNode>& parent);
};

}
