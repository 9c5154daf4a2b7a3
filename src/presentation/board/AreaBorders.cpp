#include "presentation/board/AreaBorders.h"

#include "level/board/InGameGrid.h"

namespace game {

AreaBorders::Neighbours AreaBorders::neighbours(const CellPosition& place) {
    constexpr IntVector2 around[directions] = {{-1, 1}, {0, 1},  {1, 1},   {1, 0},
                                               {1, -1}, {0, -1}, {-1, -1}, {-1, 0}};
    Neighbours all;
    for (size_t i = 0; i < directions; ++i)
        all[i] = InGameGrid::live()->globalGetCellPositionForced(IntVector2(place) + around[i]);
    return all;
}

void AreaBorders::show(const CellPosition& place, const IsSame& isSame) const {
    bool same[directions];
    std::ranges::transform(neighbours(place), same, [&](auto& near) { return near && isSame(*near); });
    auto set = [](const std::vector<Ref<SceneNode>>& pieces, size_t i, bool isShown) {
        if (i < pieces.size() && pieces[i]) pieces[i]->setActive(isShown);
    };
    for (size_t i = 0; i < 4; ++i) {
        bool before = same[(i * 2 + 7) % directions], corner = same[i * 2], after = same[i * 2 + 1];
        set(borders, i, !after);
        set(outerCorners, i, !before && !after);
        set(innerCorners, i, before && after && !corner);
    }
}

}
