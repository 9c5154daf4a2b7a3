/*
 * Turns a map of letters into flat arrays with one entry per tile, and keeps a count of the things
 * on each. Placing adds one to the tiles of a thing's footprint and remembers that footprint;
 * freeing takes the same tiles back. The questions about free tiles and the two searches read
 * these arrays, so they are right only as long as things are placed anew after they move.
 */
#include "lobby/field/FieldTiles.h"

#include "engine/base/Maths.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"

namespace game {

FieldTiles::FieldTiles(const std::string& rows) {
    std::vector<std::string> lines;
    for (auto& line : Text::split(rows, "\n"))
        if (!Text::trim(line).empty()) lines.push_back(std::string(Text::trim(line)));
    height_ = int(lines.size());
    // Rows may differ in length. The field is as wide as the longest, and what a shorter row lacks
    // stays water.
    for (auto& line : lines) width_ = std::max(width_, int(line.size()));
    exists_.resize(size_t(width_) * size_t(height_));
    narrow_.resize(exists_.size());
    ground_.resize(exists_.size(), 'w');
    takers_.resize(exists_.size());
    for (int y = 0; y < height_; y++)
        for (int x = 0; x < int(lines[size_t(y)].size()); x++) {
            char letter = lines[size_t(y)][size_t(x)];
            exists_[index({x, y})] = letter != 'w';
            narrow_[index({x, y})] = letter >= 'A' && letter <= 'Z';
            ground_[index({x, y})] = char(std::tolower(letter));
        }
}

// The bounds come before the lookup: with a width of 10, x = 10 would otherwise read the first
// tile of the next row.
bool FieldTiles::has(TileLight tile) const {
    return tile.x >= 0 && tile.y >= 0 && tile.x < width_ && tile.y < height_ && exists_[index(tile)];
}

bool FieldTiles::isFree(TileLight tile) const {
    return has(tile) && takers_[index(tile)] == 0 && !isThicket(tile);
}

bool FieldTiles::isFree(TileLight tile, const IsoObject& object) const {
    auto held = held_.find(&object);
    auto [left, low, right, high] = footprintOf(tile, object);
    for (int y = low; y < high; y++)
        for (int x = left; x < right; x++) {
            if (!has({x, y})) return false;
            int others = takers_[index({x, y})];
            if (held != held_.end()) {
                auto& own = held->second;
                // Takes the object's own share out of the count: a tile with 1 taker inside its
                // held footprint counts as 0, one with 2 is still taken by another.
                others -= x >= own.left && x < own.right && y >= own.low && y < own.high;
            }
            if (others > 0) return false;
        }
    return true;
}

bool FieldTiles::closesWay(TileLight tile, const IsoObject& object) const {
    auto [left, low, right, high] = footprintOf(tile, object);
    for (int y = low; y < high; y++)
        for (int x = left; x < right; x++)
            if (mustBeInRoute({x, y})) return true;
    return false;
}

TileLight FieldTiles::tileAt(Vec2 point) { return {int(roundEven(point.x)), int(roundEven(point.y))}; }

FieldTiles::Footprint FieldTiles::footprintOf(TileLight tile, const IsoObject& object) {
    // Keeps a size a hair above a whole number from taking one more tile: 2.00005 gives 2, while
    // 1.5 still gives 2 and 2.5 gives 3.
    constexpr float touching = 1e-4f;
    return {tile.x, tile.y, tile.x + int(std::ceil(object.size.x - touching)),
            tile.y + int(std::ceil(object.size.y - touching))};
}

void FieldTiles::count(const Footprint& footprint, int by) {
    // Tiles outside the field or in water are left out both when adding and when taking back, so
    // the two cancel out.
    for (int y = footprint.low; y < footprint.high; y++)
        for (int x = footprint.left; x < footprint.right; x++)
            if (has({x, y})) takers_[index({x, y})] += by;
}

void FieldTiles::place(const IsoObject& object) {
    // Must come first: the next line overwrites the held footprint, and the old tiles would stay
    // taken for good.
    free(object);
    count(held_[&object] = footprintOf(tileAt(object.position().xy()), object), 1);
}

void FieldTiles::free(const IsoObject& object) {
    auto held = held_.find(&object);
    if (held == held_.end()) return;
    // Uses the remembered footprint, not the present position, as the object may have moved since
    // it was placed.
    count(held->second, -1);
    held_.erase(held);
}

std::optional<TileLight> FieldTiles::findNearest(Vec2 point) const {
    return findNearest(point, [](TileLight) { return true; });
}

// Square rings around the point, each from its corner of smallest x and y along the edge of smallest y.
std::optional<TileLight> FieldTiles::findNearest(Vec2 point,
                                                 const std::function<bool(TileLight)>& willDo) const {
    TileLight middle = tileAt(point);
    if (has(middle) && willDo(middle)) return middle;
    // The farthest ring that can still touch the field. For x = 4 and a width of 10 it is 6, for x
    // = -3 it is 13.
    auto reach = [](int from, int size) { return std::max(std::abs(from), std::abs(size - from)); };
    int most = std::max(reach(middle.x, width_), reach(middle.y, height_));
    for (int r = 1; r <= most; r++) {
        constexpr TileLight ways[] = {{1, 0}, {0, 1}, {-1, 0}, {0, -1}};
        TileLight tile{middle.x - r, middle.y - r};
        for (TileLight way : ways)
            for (int step = 0; step < 2 * r; step++) {
                if (has(tile) && willDo(tile)) return tile;
                tile = {tile.x + way.x, tile.y + way.y};
            }
    }
    return {};
}

std::optional<TileLight> FieldTiles::randomInRadius(TileLight from, int least, int most) const {
    std::vector<TileLight> found, open{from};
    std::vector<bool> seen(exists_.size());
    // The first tile only has to exist; it needn't be free, since whoever asks may stand on it.
    if (!has(from)) return {};
    seen[index(from)] = true;
    while (!open.empty()) {
        TileLight tile = open.back();
        open.pop_back();
        int way = std::abs(tile.x - from.x) + std::abs(tile.y - from.y);
        // The distance is counted straight along x and y, not along the path, and tiles beyond the
        // limit aren't passed through. A detour that leaves this range is therefore not found.
        if (way > most) continue;
        if (way >= least) found.push_back(tile);
        for (TileLight step : {TileLight{-1, 0}, {0, -1}, {1, 0}, {0, 1}}) {
            TileLight next{tile.x + step.x, tile.y + step.y};
            if (!isFree(next) || seen[index(next)]) continue;
            // Marked when it is put on the stack, so no tile is put there twice.
            seen[index(next)] = true;
            open.push_back(next);
        }
    }
    if (found.empty()) return {};
    return found[size_t(Random::shared().range(0, int(found.size())))];
}

}
