/*
 * Lists all placements that fit into each area, then draws one per bear at random, leaving out
 * those that overlap bears already laid. When a bear has none left, the whole attempt starts
 * afresh. Turned placements come in only after a full search without them has failed.
 */
#include "level/session/build/BearCellAllocator.h"

#include "engine/base/Random.h"

namespace game {

namespace {

using Allocation = BearCellAllocator::Allocation;

std::optional<std::vector<Allocation>> search(const std::vector<BearCellAllocator::AllowedAllocations>& bears,
                                              int maxAttempts) {
    // Who has the least choice goes first, and of those the largest.
    std::vector<size_t> order(bears.size());
    std::iota(order.begin(), order.end(), 0);
    // Compares the number of placements, then the negated size: of two bears with 2 placements
    // each, one of 6 cells comes before one of 4, as -6 is less than -4. A bear without placements
    // sorts first, so its attempts fail at once.
    std::ranges::stable_sort(order, {}, [&](size_t i) {
        return std::pair(bears[i].size(),
                         bears[i].empty() ? 0 : -int(bears[i][0].cellPositionsIndexes.size()));
    });
    for (int attempt = 0; attempt < maxAttempts; ++attempt) {
        std::vector<Allocation> result(bears.size());
        std::set<int> busy;
        // Stops at the first bear that finds no room; what was laid in this attempt is then thrown
        // away.
        bool isDone = std::ranges::all_of(order, [&](size_t i) {
            std::vector<const Allocation*> free;
            for (auto& one : bears[i])
                if (one.isAllowed(busy)) free.push_back(&one);
            if (free.empty()) return false;
            // Stored under the index of the area, so the sorted order doesn't show in the result.
            // The drawn number must be below free.size(), which relies on range leaving out its
            // upper end.
            result[i] = *free[size_t(Random::shared().range(0, int(free.size())))];
            busy.insert(result[i].cellPositionsIndexes.begin(), result[i].cellPositionsIndexes.end());
            return true;
        });
        if (isDone) return result;
    }
    return {};
}

}

bool BearCellAllocator::Allocation::isAllowed(const std::set<int>& busy) const {
    return std::ranges::none_of(cellPositionsIndexes, [&](int index) { return busy.contains(index); });
}

std::optional<std::vector<Allocation>> BearCellAllocator::getSomeAllocation(
    const std::vector<BearCellAreaModel>& areas, int gridWidth, int maxAttempts) {
    auto found = search(calcPossiblePositions(areas, gridWidth, false), maxAttempts);
    // The second search gets the full number of attempts again: a limit of 50 allows up to 100 in
    // all.
    return found ? found : search(calcPossiblePositions(areas, gridWidth, true), maxAttempts);
}

std::vector<BearCellAllocator::AllowedAllocations> BearCellAllocator::calcPossiblePositions(
    const std::vector<BearCellAreaModel>& areas, int gridWidth, bool isRotateActive) {
    // Indexes are built with this limited width, and whoever decodes them must use the same one:
    // at width 9, column 3 in row 2 is 21.
    gridWidth = std::min(gridWidth, InGameModel::gridWidthMax);
    std::vector<AllowedAllocations> bears;
    for (auto& area : areas) {
        // Added before any check, so that the lists stay in step with the areas. An area where
        // nothing fits keeps an empty list, which makes the search fail.
        auto& bear = bears.emplace_back();
        std::vector<IntVector2> corners;
        std::set<int> allowed;
        // Columns and rows are pairs by index, so allowedRows must be at least as long as
        // allowedCols.
        for (size_t i = 0; i < area.allowedCols.size(); ++i) {
            IntVector2 place{area.allowedCols[i], area.allowedRows[i]};
            if (place.x < 0 || place.x >= gridWidth || place.y < 0 || place.y >= InGameModel::gridHeightMax)
                continue;
            corners.push_back(place);
            allowed.insert(place.x + place.y * gridWidth);
        }
        // Multiplied in 64 bits so that large sides can't overflow. Comparing with the allowed
        // cells also keeps the loops below short.
        int64_t size = int64_t(area.bearWidth) * area.bearHeight;
        if (area.bearWidth < 1 || area.bearHeight < 1 || size > int64_t(allowed.size())) continue;
        for (bool isRotated : {false, true}) {
            if (isRotated && !isRotateActive) break;
            int width = isRotated ? area.bearHeight : area.bearWidth;
            int height = isRotated ? area.bearWidth : area.bearHeight;
            for (IntVector2 corner : corners) { // the lower left one
                Allocation one{{}, isRotated};
                // Stops at the right edge, because an index beyond it would mean the next row: at
                // width 9, column 9 of row 0 would be column 0 of row 1.
                for (int column = 0; column < width && corner.x + column < gridWidth; ++column)
                    for (int row = 0; row < height; ++row) {
                        int index = corner.x + column + (corner.y + row) * gridWidth;
                        if (allowed.contains(index)) one.cellPositionsIndexes.insert(index);
                    }
                // Cells outside the allowed ones were not inserted, so a smaller set means that
                // the bear doesn't fit here.
                if (int64_t(one.cellPositionsIndexes.size()) == size) bear.push_back(std::move(one));
            }
        }
    }
    return bears;
}

}
