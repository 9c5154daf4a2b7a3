// The wood around a sector, with what grows on it, and the walls inside: pieces by which neighbours a position has.
#pragma once

#include "engine/scene/SceneNode.h"
#include "level/board/InGameGrid.h"

namespace game {

class BoardFrame {
public:
    // Below a new node.
    static Ref<SceneNode> build(const InGameGrid& grid, const GridSector& sector,
                                const Ref<SceneNode>& parent);
};

}
