/*
 * Keeps a set of positions together with a row-major table over their bounding box, so that one
 * can be found by its place without a search. The constructor sets up box and table, and the
 * neighbour queries read them through at(), which turns a place on the whole grid into one inside
 * the box.
 */
#include "level/grid/GridSector.h"

namespace game {

GridSector::GridSector(int id, std::vector<Ref<CellPosition>> positions)
    : id_(id), positions_(std::move(positions)) {
    // Without positions width and height stay 0, so at() gives null for every place.
    if (positions_.empty()) return;
    IntVector2 max = min_ = positions_[0]->place;
    for (auto& position : positions_) {
        min_ = {std::min(min_.x, position->place.x), std::min(min_.y, position->place.y)};
        max = {std::max(max.x, position->place.x), std::max(max.y, position->place.y)};
    }
    width_ = max.x - min_.x + 1;
    height_ = max.y - min_.y + 1;
    // Columns 3 to 6 and rows 0 to 1 make 4 * 2 = 8 slots. Those that no position fills stay null.
    byPlace_.resize(size_t(width_ * height_));
    for (auto& position : positions_) {
        IntVector2 local = position->place - min_;
        byPlace_[size_t(local.x + local.y * width_)] = position.get();
    }
}

CellPosition* GridSector::at(IntVector2 place) const {
    IntVector2 local = place - min_;
    if (local.x < 0 || local.y < 0 || local.x >= width_ || local.y >= height_) return nullptr;
    return byPlace_[size_t(local.x + local.y * width_)];
}

std::vector<CellPosition*> GridSector::around(const CellPosition& position, bool withDiagonals) const {
    static constexpr IntVector2 steps[] = {{0, 1},   {1, 0},  {0, -1}, {-1, 0},
                                           {-1, -1}, {-1, 1}, {1, -1}, {1, 1}};
    std::vector<CellPosition*> found;
    for (int i = 0; i < (withDiagonals ? 8 : 4); ++i)
        if (auto* neighbour = at(position.place + steps[i]); neighbour && !neighbour->IsLock())
            found.push_back(neighbour);
    return found;
}

std::vector<CellPosition*> GridSector::GetOrthogonalNeighbourCellPositions(
    const CellPosition& position) const {
    return around(position, false);
}
std::vector<CellPosition*> GridSector::GetNeighbourCellPositions(const CellPosition& position) const {
    return around(position, true);
}

Rect GridSector::sectorRect(Vec2 cellSize) const {
    // Turned inside out, so that low.x > high.x still holds below if no position has a cell.
    Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
    for (auto& position : positions_) {
        if (!position->HasCell()) continue;
        Vec3 middle = position->node()->position();
        low = {std::min(low.x, middle.x), std::min(low.y, middle.y)};
        high = {std::max(high.x, middle.x), std::max(high.y, middle.y)};
    }
    if (low.x > high.x) return {};
    // Half a cell is added around the outer centres: with cells 1 wide, centres from 0 to 2 give a
    // left edge at -0.5 and a width of 3.
    return {low - cellSize * 0.5f, high - low + cellSize};
}

}
