// Lets neighbouring elements be seen as one area: each shows the borders and corners that lie on the area's edge.
#pragma once

#include "engine/draw/SpriteRenderer.h"
#include "level/board/CellPosition.h"

namespace game {

struct AreaBorders {
    using IsSame = std::function<bool(const CellPosition&)>; // does what stands there belong to the area?

    std::vector<Ref<SceneNode>> borders;                    // top, right, bottom, left
    std::vector<Ref<SceneNode>> innerCorners, outerCorners; // clockwise, from the top left

    // Makes them below the picture from a look's edges, or gives those that are there the new sprites.
    void dress(const SpriteRenderer& picture, const std::vector<Ref<Sprite>>& edges);
    void show(const CellPosition& place, const IsSame& isSame) const;
    void show(IntVector2 place,
              const std::function<bool(IntVector2)>& isSame) const; // where there may be no position

    static constexpr int directions = 8;
    static const std::array<IntVector2, directions> around; // in the same order
    // Clockwise, from the top left; some may be absent.
    using Neighbours = std::array<Ref<CellPosition>, directions>;
    static Neighbours neighbours(const CellPosition& place);
};

}
