// Turns a group of positions whose blocks match each other into the figure that they form. Serves one caller at a time.
#pragma once

#include "level/matching/ShuffleFigure.h"

namespace game {

class ShuffleFigureSelector {
public:
    explicit ShuffleFigureSelector(std::vector<ShuffleFigureModel> models); // by priority, else in this order

    // None when they form nothing. All of them lie in one sector.
    ShuffleFigure findShuffleFigure(std::span<CellPosition* const> group);

private:
    CellPosition*& at(int column, int row) { return map_[size_t(column + row * width_)]; }
    void readMap(std::span<CellPosition* const> group);
    int collectRuns(IntVector2 along, int lines, int length); // the longest one
    bool findShape(const BlockBitMap& shape);

    std::vector<std::shared_ptr<const ShuffleFigureModel>> models_;
    // The box around the group.
    std::vector<CellPosition*> map_;
    int width_ = 0, height_ = 0;
    std::vector<CellPosition*> runs_, shape_;
};

}
