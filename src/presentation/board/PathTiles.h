// Shows the way on which Panda walks home.
#pragma once

#include "level/board/InGameGrid.h"

namespace game {

class PathTiles {
public:
    static void build(const InGameGrid& grid, const Ref<SceneNode>& parent);
};

}
