/*
 * Indexes a sector's positions by column and row and answers questions about neighbours, shapes
 * and falling from that index. The constructor builds the bounding box and the table. Queries by
 * place go through getCellPositionForced, which gives null beyond the edge or in a gap, so they
 * may step outside unchecked. assignDirections alone writes into the positions, and must run again
 * when ground, walls or gravity change.
 */
#include "level/board/GridSector.h"

#include "core/log/DebugConsole.h"

namespace game {

namespace {

constexpr std::array<IntVector2, 4> orthogonal{{{0, 1}, {1, 0}, {0, -1}, {-1, 0}}};
constexpr std::array<IntVector2, 8> allAround{
    {{-1, -1}, {-1, 0}, {0, -1}, {-1, 1}, {1, -1}, {0, 1}, {1, 0}, {1, 1}}};

bool isOffered(const CellPosition* position, bool evenEmpty) {
    return position && position->hasCell() && (evenEmpty || position->block());
}

}

GridSector::GridSector(int sectorID, CellPositions positions, Vec2 cellSize)
    : id_(sectorID), positions_(std::move(positions)), cellSize_(cellSize) {
    // Without positions the width and height stay 0, so every look-up by place gives null.
    if (positions_.empty()) return;
    min_ = *positions_[0];
    IntVector2 max = min_;
    for (auto& position : positions_) {
        min_ = {std::min(min_.x, position->globalCol), std::min(min_.y, position->globalRow)};
        max = {std::max(max.x, position->globalCol), std::max(max.y, position->globalRow)};
    }
    width_ = max.x - min_.x + 1;
    height_ = max.y - min_.y + 1;
    // Places that no position claims stay null. Columns 3 to 5 and rows 2 to 3 give width 3,
    // height 2 and six entries; column 4, row 3 is local (1, 1) and lands at index 1 + 1 * 3 = 4.
    byPlace_.resize(size_t(width_ * height_));
    for (auto& position : positions_) {
        IntVector2 place = toLocal(*position);
        byPlace_[size_t(place.x + place.y * width_)] = position.get();
    }
}

CellPositions GridSector::unlockedCellPositionList() const {
    CellPositions unlocked;
    std::ranges::copy_if(positions_, std::back_inserter(unlocked), [](auto& one) { return !one->isLock(); });
    return unlocked;
}

bool GridSector::containsCellPosition(const CellPosition& position) const {
    // Compares identity, not coordinates: another object at the same place gives false.
    return getCellPositionForced(toLocal(position)) == &position;
}

Ref<CellPosition> GridSector::getCellPositionForced(int column, int row) const {
    bool isInside = column >= 0 && row >= 0 && column < width_ && row < height_;
    return isInside ? byPlace_[size_t(column + row * width_)] : nullptr;
}

Ref<CellPosition> GridSector::getCellPosition(int column, int row) const {
    auto position = getCellPositionForced(column, row);
    return position && !position->isLock() ? position : nullptr;
}

template<class Steps>
CellPositions GridSector::around(const CellPosition& start, const Steps& steps, bool withLocked) const {
    CellPositions found;
    // The result keeps the order of the steps but has no entry for a missing neighbour, so an
    // index in it doesn't tell the direction.
    for (IntVector2 step : steps)
        if (auto position = getCellPositionForced(toLocal(start) + step);
            position && (withLocked || !position->isLock()))
            found.push_back(std::move(position));
    return found;
}

CellPositions GridSector::getOrthogonalNeighbourCellPositions(const CellPosition& position) const {
    return around(position, orthogonal, false);
}
CellPositions GridSector::getNeighbourCellPositions(const CellPosition& position) const {
    return around(position, allAround, false);
}
CellPositions GridSector::getOrthogonalNeighbourCellPositionsForced(const CellPosition& position) const {
    return around(position, orthogonal, true);
}
CellPositions GridSector::getNeighbourCellPositionsForced(const CellPosition& position) const {
    return around(position, allAround, true);
}

CellPositions GridSector::getCellPositionInRadius(const CellPosition& start, int radius,
                                                  bool evenEmpty) const {
    CellPositions found;
    // The limit of radius + 1 cuts nothing at radius 1, where a corner adds up to 2. At radius 2
    // the limit is 3, so just the four corners with sum 4 drop out, and 21 of 25 places stay.
    for (int x = -radius; x <= radius; ++x)
        for (int y = -radius; y <= radius; ++y)
            if (std::abs(x) + std::abs(y) <= radius + 1)
                if (auto position = getCellPositionForced(toLocal(start) + IntVector2{x, y});
                    isOffered(position.get(), evenEmpty))
                    found.push_back(std::move(position));
    return found;
}

CellPositions GridSector::getCellPositionInRadiusFixed(const CellPosition& start, int radius,
                                                       bool evenEmpty) const {
    CellPositions found;
    IntVector2 place = toLocal(start) - IntVector2{radius, radius};
    // Each side takes 2 * radius steps and leaves its last corner to the next side, so no corner
    // comes twice: radius 1 visits 8 places, radius 2 visits 16.
    for (IntVector2 step : {IntVector2{1, 0}, IntVector2{0, 1}, IntVector2{-1, 0}, IntVector2{0, -1}})
        for (int i = 0; i < std::max(1, 2 * radius); ++i, place = place + step)
            if (auto position = getCellPositionForced(place);
                isOffered(position.get(), evenEmpty) && (radius || found.empty()))
                found.push_back(std::move(position));
    return found;
}

CellPositions GridSector::getCellPositionInStrip(const CellPosition& start, int stripWidth,
                                                 bool isVertical) const {
    // An even width is reported and then works like the odd one below it: 4 gives half = 1, three
    // lines. Zero or less yields nothing.
    if (stripWidth <= 0 || stripWidth % 2 == 0)
        DebugConsole::log("bad strip width " + std::to_string(stripWidth) + "!", LogType::Warning);
    CellPositions found;
    if (stripWidth <= 0) return found;
    IntVector2 along = isVertical ? IntVector2{0, 1} : IntVector2{1, 0};
    // The longer side is enough to reach the far edge from any start in the sector; steps beyond
    // it find null.
    int half = (stripWidth - 1) / 2, reach = std::max(width_, height_);
    for (int i = 0; i < reach; ++i)
        for (int j = -half; j <= half; ++j)
            for (int way = 1; way >= (i ? -1 : 1); way -= 2) {
                // At i = 0 one way is taken, or the places level with the start would be listed
                // twice.
                IntVector2 step{along.x * i * way + along.y * j, along.y * i * way + along.x * j};
                auto position = getCellPositionForced(toLocal(start) + step);
                if (position && position->hasCell()) found.push_back(std::move(position));
            }
    return found;
}

Ref<CellPosition> GridSector::firstWithCell(IntVector2 from, IntVector2 step) const {
    for (int i = std::max(width_, height_); i > 0; --i, from = from + step)
        if (auto position = getCellPositionForced(from); position && position->hasCell()) return position;
    return {};
}

Ref<CellPosition> GridSector::getLeftNotEmptyCellPosition(int row) const {
    return firstWithCell({0, row}, {1, 0});
}
Ref<CellPosition> GridSector::getRightNotEmptyCellPosition(int row) const {
    return firstWithCell({width_ - 1, row}, {-1, 0});
}
Ref<CellPosition> GridSector::getBottomNotEmptyCellPosition(int column) const {
    return firstWithCell({column, 0}, {0, 1});
}
Ref<CellPosition> GridSector::getTopNotEmptyCellPosition(int column) const {
    return firstWithCell({column, height_ - 1}, {0, -1});
}

bool GridSector::containsCell(std::string_view view) const {
    return std::ranges::any_of(positions_, [&](auto& position) { return position->containsCell(view); });
}

bool GridSector::containsBlock(const BlockModel& model) const {
    return std::ranges::any_of(positions_, [&](auto& position) { return position->containsBlock(model); });
}

bool GridSector::canProduceBlock(const BlockModel& model) const {
    return std::ranges::any_of(positions_, [&](auto& position) { return position->canProduceBlock(model); });
}

CellPositions GridSector::findCellPositionsForced(const BlockModel& model) const {
    CellPositions found;
    for (auto& position : positions_)
        if (position->containsBlock(model)) found.push_back(position);
    return found;
}

void GridSector::assignDirections() {
    // Besides these lists, fallDir, cpFallTo and cpFallFrom are overwritten in positions that an
    // overlapping sector may share, so the sector that ran last decides.
    starts_.clear();
    finals_.clear();
    for (auto& position : positions_) {
        position->fallDir.reset();
        position->cpFallTo = nullptr;
        // It gives to the neighbour that looks for blocks here. One with ground counts before one without.
        for (GravityDir way : {GravityDir::Down, GravityDir::Left, GravityDir::Up, GravityDir::Right}) {
            auto next = getCellPositionForced(toLocal(*position) + gravityToFallDir[int(way)]);
            if (!next ||
                IntVector2(*next) + gravityToSearchDir[int(next->gravityDir)] != IntVector2(*position))
                continue;
            position->fallDir = way;
            position->cpFallTo = next;
            // The search ends at the first match with ground. One without is kept but gives way to
            // any later match, so if none has ground, the last in the order down, left, up, right
            // stays.
            if (next->hasCell()) break;
        }
        if (!position->cpFallTo) finals_.push_back(position);

        auto source =
            getCellPositionForced(toLocal(*position) + gravityToSearchDir[int(position->gravityDir)]);
        // A wall cuts the supply, so a position with ground behind it becomes a start although its
        // neighbour exists.
        if (source && position->blockedByWall(*source)) source = nullptr;
        position->cpFallFrom = source;
        if (position->hasCell() && (!source || !source->hasCell())) starts_.push_back(position);
    }
}

Rect GridSector::sectorRect() const {
    // The limits start inside out, so without any cell low stays above high and a default Rect
    // comes back.
    Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
    for (auto& position : positions_) {
        if (!position->hasCell()) continue;
        Vec3 middle = position->node()->position();
        low = {std::min(low.x, middle.x), std::min(low.y, middle.y)};
        high = {std::max(high.x, middle.x), std::max(high.y, middle.y)};
    }
    if (low.x > high.x) return {};
    // Nodes mark the middles of cells, so half a cell is added on each side: middles at 0 and 2
    // with cell size 1 give a start of -0.5 and a length of 3.
    return {low - cellSize_ * 0.5f, high - low + cellSize_};
}

}
