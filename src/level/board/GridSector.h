// A part of the board that is played at one time. It answers everything about the positions in it; columns and rows count
// from its own lower left corner. Sectors may overlap.
//
// All queries work for a sector that isn't played, too.
#pragma once

#include "engine/base/Rect.h"
#include "level/board/CellPosition.h"

namespace game {

class GridSector {
public:
    static constexpr int maxWidth = 12, maxHeight = 9; // of a sector that the level names

    GridSector(int sectorID, CellPositions positions, Vec2 cellSize = {1, 1});

    int sectorID() const { return id_; }
    int width() const { return width_; }
    int height() const { return height_; }
    int minCol() const { return min_.x; }
    int minRow() const { return min_.y; }
    // Of a position on the whole grid, or of one of its positions.
    IntVector2 toLocal(IntVector2 global) const { return global - min_; }
    IntVector2 toGlobal(IntVector2 local) const { return local + min_; }

    const CellPositions& allCellPositionList() const { return positions_; }
    CellPositions unlockedCellPositionList() const;
    bool containsCellPosition(const CellPosition& position) const;

    // Null outside and where the level has none.
    Ref<CellPosition> getCellPositionForced(int column, int row) const;
    Ref<CellPosition> getCellPositionForced(IntVector2 local) const {
        return getCellPositionForced(local.x, local.y);
    }
    Ref<CellPosition> getCellPosition(int column, int row) const; // null also when it is locked

    // Without locked ones: up, right, down, left; with diagonals in another order.
    CellPositions getOrthogonalNeighbourCellPositions(const CellPosition& position) const;
    CellPositions getNeighbourCellPositions(const CellPosition& position) const;
    CellPositions getOrthogonalNeighbourCellPositionsForced(const CellPosition& position) const;
    CellPositions getNeighbourCellPositionsForced(const CellPosition& position) const;

    // With a cell, and with a block unless evenEmpty. The square around the start without its far corners…
    CellPositions getCellPositionInRadius(const CellPosition& start, int radius, bool evenEmpty) const;
    // … and its rim: from the lower left corner to the right, up, and back.
    CellPositions getCellPositionInRadiusFixed(const CellPosition& start, int radius, bool evenEmpty) const;
    // The whole column or row through the start, and as many beside it as the odd width says; from the start outwards.
    CellPositions getCellPositionInStrip(const CellPosition& start, int stripWidth, bool isVertical) const;

    // The first one with a cell from that side; null when there is none.
    Ref<CellPosition> getLeftNotEmptyCellPosition(int row) const;
    Ref<CellPosition> getRightNotEmptyCellPosition(int row) const;
    Ref<CellPosition> getBottomNotEmptyCellPosition(int column) const;
    Ref<CellPosition> getTopNotEmptyCellPosition(int column) const;

    bool containsCell(std::string_view view) const;
    bool containsBlock(const BlockModel& model) const;
    bool canProduceBlock(const BlockModel& model) const;
    CellPositions findCellPositionsForced(const BlockModel& model) const;

    // Works out where blocks fall from each position and to which. For the sector that is played, once its ground is laid.
    void assignDirections();
    const CellPositions& startCellPositions() const { return starts_; } // nothing falls to these
    const CellPositions& finalCellPositions() const { return finals_; } // nothing falls from these

    Rect sectorRect() const; // in the world, around its cells

private:
    template<class Steps>
    CellPositions around(const CellPosition& start, const Steps& steps, bool withLocked) const;
    Ref<CellPosition> firstWithCell(IntVector2 from, IntVector2 step) const;

    int id_;
    CellPositions positions_;
    Vec2 cellSize_;
    IntVector2 min_;
    int width_ = 0, height_ = 0;
    std::vector<CellPosition*> byPlace_; // all live as long as the grid
    CellPositions starts_, finals_;
};

}
