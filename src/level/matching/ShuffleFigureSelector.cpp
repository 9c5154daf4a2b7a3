/*
 * Fits a group of matching positions to the figure models, the lowest priority number first.
 * findShuffleFigure() lays the group out as a map of its bounding box, collects the runs in rows
 * and columns, and then tries each model against either the map or the run lengths. The map, runs_
 * and shape_ are members reused by each call, so the steps must keep this order.
 */
#include "level/matching/ShuffleFigureSelector.h"

namespace game {

DESCRIBE(ShuffleFigureModel) {
    d.field("priority", &ShuffleFigureModel::priority);
    d.field("Width", &ShuffleFigureModel::width);
    d.field("Height", &ShuffleFigureModel::height);
    d.field("blockBitMaps", &ShuffleFigureModel::blockBitMaps);
    d.field("blockGenerationRule", &ShuffleFigureModel::blockGenerationRule);
    d.field("blockSetter", &ShuffleFigureModel::blockSetter);
}

ShuffleFigureSelector::ShuffleFigureSelector(std::vector<ShuffleFigureModel> models) {
    // Stable, so that models of equal priority keep the order in which they were given.
    std::ranges::stable_sort(models, {}, &ShuffleFigureModel::priority);
    for (auto& model : models) models_.push_back(std::make_shared<ShuffleFigureModel>(std::move(model)));
}

// Needs a group that isn't empty, since the box starts from its first position. For (4,2), (5,2),
// (6,2) and (6,3) the box is 3 wide and 2 high, and (6,3) lands in slot 2 + 1 * 3 = 5. Slots
// without a position of the group stay null.
void ShuffleFigureSelector::readMap(std::span<CellPosition* const> group) {
    IntVector2 min = *group[0], max = min;
    for (auto* position : group) {
        min = {std::min(min.x, position->globalCol), std::min(min.y, position->globalRow)};
        max = {std::max(max.x, position->globalCol), std::max(max.y, position->globalRow)};
    }
    width_ = max.x - min.x + 1;
    height_ = max.y - min.y + 1;
    map_.assign(size_t(width_ * height_), nullptr);
    for (auto* position : group) at(position->globalCol - min.x, position->globalRow - min.y) = position;
}

// Takes the first run of each line that is long enough for a match.
int ShuffleFigureSelector::collectRuns(IntVector2 along, int lines, int length) {
    int longest = 0;
    for (int line = 0; line < lines; ++line) {
        // Lets one loop serve both directions: with {1, 0} it reads column i of row `line`, with
        // {0, 1} row i of column `line`. Null past the end is what stops the walk along a run.
        auto slot = [&](int i) {
            return i < length ? at(along.x * i + along.y * line, along.y * i + along.x * line) : nullptr;
        };
        int first = 0;
        while (first < length && !slot(first)) ++first;
        int end = first;
        while (slot(end)) ++end;
        longest = std::max(longest, end - first);
        // Where a row and a column cross, the position is already in runs_ and must not be added
        // twice.
        for (int i = first; end - first > 2 && i < end; ++i)
            if (!std::ranges::count(runs_, slot(i))) runs_.push_back(slot(i));
    }
    return longest;
}

// Slides the shape over the box; one larger than the box gets no try. Only a '1' demands a
// position, so other characters accept an occupied slot as well. shape_ holds a usable result only
// after true, as a failed try leaves a part behind.
bool ShuffleFigureSelector::findShape(const BlockBitMap& shape) {
    int width = int(shape.size()), height = int(shape[0].size());
    for (int x = 0; x + width <= width_; ++x)
        for (int y = 0; y + height <= height_; ++y) {
            shape_.clear();
            bool fits = true;
            for (int column = 0; column < width && fits; ++column)
                for (int row = 0; row < height && fits; ++row) {
                    if (shape[size_t(column)][size_t(row)] != '1') continue;
                    shape_.push_back(at(x + column, y + row));
                    fits = shape_.back();
                }
            if (fits) return true;
        }
    return false;
}

ShuffleFigure ShuffleFigureSelector::findShuffleFigure(std::span<CellPosition* const> group) {
    if (group.empty()) return {};
    readMap(group);
    runs_.clear();
    int across = collectRuns({1, 0}, height_, width_), up = collectRuns({0, 1}, width_, height_);
    for (auto& model : models_) {
        if (!model->blockBitMaps.empty()) {
            if (std::ranges::any_of(model->blockBitMaps, [&](auto& shape) { return findShape(shape); }))
                return {model, {shape_.begin(), shape_.end()}};
        } else if (across >= model->width && up >= model->height) {
            // Sizes are minimums: a longest row of 5 and column of 3 also satisfy a model of 4 by
            // 3, so larger models need a lower priority number.
            return {model, {runs_.begin(), runs_.end()}};
        }
    }
    return {};
}

}
