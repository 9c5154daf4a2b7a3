// The part of the board that is played at one time. Sectors may overlap.
#pragma once

#include "engine/base/Rect.h"
#include "level/grid/CellPosition.h"

namespace game {

class GridSector {
public:
    static constexpr int MAX_WIDTH = 12, MAX_HEIGHT = 9;

    GridSector(int id, std::vector<Ref<CellPosition>> positions);

    int sectorID() const { return id_; }
    int minCol() const { return min_.x; }
    int minRow() const { return min_.y; }
    int width() const { return width_; }
    int height() const { return height_; }

    const std::vector<Ref<CellPosition>>& allCellPositionList() const { return positions_; }
    // By the place on the whole grid; null outside of the sector.
    CellPosition* at(IntVector2 place) const;
    bool Contains(const CellPosition& position) const { return at(position.place) == &position; }

    // Locked ones are left out.
    std::vector<CellPosition*> GetOrthogonalNeighbourCellPositions(const CellPosition& position) const;
    std::vector<CellPosition*> GetNeighbourCellPositions(const CellPosition& position) const;

    // The box around its cells, in the world.
    Rect sectorRect(Vec2 cellSize) const;

private:
    std::vector<CellPosition*> around(const CellPosition& position, bool withDiagonals) const;

    int id_;
    std::vector<Ref<CellPosition>> positions_;
    IntVector2 min_;
    int width_ = 0, height_ = 0;
    std::vector<CellPosition*> byPlace_; // all live as long as the grid
};

}
