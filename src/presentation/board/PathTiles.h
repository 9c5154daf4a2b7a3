#pragma once

#include "level/board/InGameGrid.h"

namespace game {

// Shows the way on which Panda walks home.
class PathTiles {
public:
    static void build(const InGameGrid& grid, const Ref<SceneNode>& parent);
};

}
