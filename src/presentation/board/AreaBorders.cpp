/*
 * Draws the outline of an area made of several elements. dress makes or updates four borders, four
 * outer and four inner corners for one element, and show switches them on or off by asking which
 * of its eight neighbours belong. The order of around ties it together: corners have even indices,
 * sides odd ones, clockwise from the top left.
 */
#include "presentation/board/AreaBorders.h"

#include "level/board/InGameGrid.h"

namespace game {

const std::array<IntVector2, AreaBorders::directions> AreaBorders::around{
    {{-1, 1}, {0, 1}, {1, 1}, {1, 0}, {1, -1}, {0, -1}, {-1, -1}, {-1, 0}}};

AreaBorders::Neighbours AreaBorders::neighbours(const CellPosition& place) {
    Neighbours all;
    for (size_t i = 0; i < directions; ++i)
        all[i] = InGameGrid::live()->globalGetCellPositionForced(IntVector2(place) + around[i]);
    return all;
}

void AreaBorders::dress(const SpriteRenderer& picture, const std::vector<Ref<Sprite>>& edges) {
    // A look without edges leaves the pieces that exist as they are.
    if (edges.empty()) return;
    std::vector<Ref<SceneNode>>* kinds[] = {&borders, &outerCorners, &innerCorners};
    for (size_t kind = 0; kind < std::size(kinds); ++kind)
        for (size_t side = 0; side < 4; ++side) {
            auto& pieces = *kinds[kind];
            if (pieces.size() <= side) {
                pieces.push_back(SceneNode::create("Edge", picture.node()));
                // One sprite serves four sides, turned clockwise by a quarter each time.
                pieces.back()->setLocalEuler({0, 0, -90.f * float(side)});
                pieces.back()->add<SpriteRenderer>();
            }
            auto piece = pieces[side]->get<SpriteRenderer>();
            // Expects three sprites, for border, outer and inner corner in this order; at throws
            // if there are fewer.
            piece->sprite = edges.at(kind);
            piece->sortingLayer = picture.sortingLayer;
            piece->sortingOrder = picture.sortingOrder + (kind ? 1 : 0);
        }
}

void AreaBorders::show(const CellPosition& place, const IsSame& isSame) const {
    show(IntVector2(place), [&](IntVector2 near) {
        auto position = InGameGrid::live()->globalGetCellPositionForced(near);
        return position && isSame(*position);
    });
}

void AreaBorders::show(IntVector2 place, const std::function<bool(IntVector2)>& isSame) const {
    bool same[directions];
    std::ranges::transform(around, same, [&](IntVector2 step) { return isSame(place + step); });
    auto set = [](const std::vector<Ref<SceneNode>>& pieces, size_t i, bool isShown) {
        // Pieces that dress has not made are passed over.
        if (i < pieces.size() && pieces[i]) pieces[i]->setActive(isShown);
    };
    for (size_t i = 0; i < 4; ++i) {
        // For i = 0 these are left (7), top left (0) and top (1); for i = 1 top (1), top right (2)
        // and right (3). The modulo closes the circle.
        bool before = same[(i * 2 + 7) % directions], corner = same[i * 2], after = same[i * 2 + 1];
        set(borders, i, !after);
        set(outerCorners, i, !before && !after);
        set(innerCorners, i, before && after && !corner);
    }
}

}
