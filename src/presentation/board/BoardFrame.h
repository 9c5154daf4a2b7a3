// What a sector is framed with and lies on: the frame with what grows on it, and the walls inside, pieces by which
// neighbours a position has, and the ground below the blocks.
#pragma once

#include "engine/scene/SceneNode.h"
#include "level/board/InGameGrid.h"

namespace game {

struct BoardFrame {
    std::string pictures = "board/", flowers = "board/"; // their folders, see PlaceStyle

    // Below a new node.
    Ref<SceneNode> build(const InGameGrid& grid, const GridSector& sector,
                         const Ref<SceneNode>& parent) const;

private:
    void layGround(const CellPosition& position) const;
};

}
