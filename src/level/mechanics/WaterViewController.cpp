/*
 * Floods the grid from outside and takes as water what has no ground and wasn't reached, plus the
 * places on belts. The rim, one place wide, joins all outer gaps, so a single start is enough.
 */
#include "level/mechanics/WaterViewController.h"

namespace game {

DESCRIBE(WaterViewController) { d.base<GridBuilderExtension>().tag("place", "3"); }

void WaterViewController::build(const InGameModel& level) {
    int width = std::min(level.gridWidth, InGameModel::gridWidthMax);
    int height = std::min(level.gridHeight, InGameModel::gridHeightMax);
    auto hasGround = [&](IntVector2 place) {
        auto position = grid()->globalGetCellPositionForced(place);
        return position && position->hasCell();
    };
    auto isIn = [&](IntVector2 place) {
        return place.x >= -1 && place.y >= -1 && place.x <= width && place.y <= height;
    };
    // From a rim around the grid, over everything that has no ground.
    std::set<IntVector2> outside{{-1, -1}};
    for (std::deque<IntVector2> reached{{-1, -1}}; !reached.empty(); reached.pop_front())
        for (IntVector2 step : {IntVector2{-1, 0}, IntVector2{0, 1}, IntVector2{1, 0}, IntVector2{0, -1}}) {
            IntVector2 next = reached.front() + step;
            // Insertion fails for a known place, so each is queued once and the flood ends. It
            // doesn't go diagonally: the empty middle of a 3 by 3 square of ground is a hole, even
            // if a corner is missing too.
            if (isIn(next) && !hasGround(next) && outside.insert(next).second) reached.push_back(next);
        }
    for (int column = 0; column < width; ++column)
        for (int row = 0; row < height; ++row) {
            IntVector2 place{column, row};
            auto position = grid()->globalGetCellPositionForced(place);
            bool isHole = !hasGround(place) && !outside.contains(place);
            if (isHole || (position && position->inConveyer)) water_.insert(place);
        }
}

}
