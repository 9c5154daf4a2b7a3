/*
 * Floods the field from the start in breadth, picks the reached tile where the route ends, follows
 * the stored directions back, and straightens the result. The distances, directions and queue
 * belong to the latest walk, so findEnd and the way back must come before another walk. Whether
 * clouds block is also shared: walking and straightening both ask isOpen, and so keep to the same
 * rule within one route.
 */
#include "lobby/field/RouteBuilder.h"

#include "engine/base/Maths.h"
#include "engine/base/Random.h"

namespace game {

namespace {

// The place in this list is what comeWith_ stores.
constexpr TileLight steps[] = {{-1, -1}, {-1, 0}, {-1, 1}, {0, -1}, {0, 1}, {1, -1}, {1, 0}, {1, 1}};
constexpr int stepCount = 8;

constexpr int sign(int n) { return (n > 0) - (n < 0); }

}

bool RouteBuilder::isOpen(const IsoObject& walker, TileLight tile) const {
    // Thicket is asked for separately, because the free test for an object lets it pass. The
    // walker's own footprint doesn't block it.
    return tiles_.isFree(tile, walker) && !tiles_.isThicket(tile) && !(avoidsClouds_ && isClouded(tile));
}

bool RouteBuilder::isReached(TileLight tile) const {
    return tiles_.has(tile) && distances_[index(tile)] >= 0;
}

// Who came a way is first asked to go on along it, so of ways that are equally long the straightest is found.
void RouteBuilder::walk(const IsoObject& walker, TileLight start, std::optional<TileLight> target) {
    distances_.assign(size_t(tiles_.width()) * size_t(tiles_.height()), -1);
    comeWith_.assign(distances_.size(), -1);
    queue_.assign(1, start);
    // The start isn't tested with isOpen, so a walker can leave a tile that is blocked.
    distances_[index(start)] = 0;
    TileLight towards =
        target ? TileLight{sign(target->x - start.x), sign(target->y - start.y)} : TileLight();
    for (size_t next = 0; next < queue_.size(); next++) {
        TileLight tile = queue_[next];
        int preferred = comeWith_[index(tile)];
        // Only the start has no direction yet. It tries the one towards the target first; without
        // a target, or when the target is the start, the zero step isn't in the list and chance
        // decides.
        if (preferred < 0)
            if (auto* way = std::ranges::find(steps, towards); way != std::end(steps))
                preferred = int(way - steps);
        if (preferred < 0) preferred = Random::shared().range(0, stepCount);
        for (int i = 0; i < stepCount; i++) {
            int direction = (preferred + i) % stepCount;
            TileLight to{tile.x + steps[direction].x, tile.y + steps[direction].y};
            if (!tiles_.has(to) || distances_[index(to)] >= 0 || !isOpen(walker, to)) continue;
            bool isSlant = to.x != tile.x && to.y != tile.y;
            // From (2, 2) to (3, 3) the slanted step is refused if (3, 2) or (2, 3) must be in the
            // route; it has to go through that tile.
            if (isSlant && (tiles_.mustBeInRoute({to.x, tile.y}) || tiles_.mustBeInRoute({tile.x, to.y})))
                continue;
            // A slanted step counts as one, like a straight one.
            distances_[index(to)] = distances_[index(tile)] + 1;
            comeWith_[index(to)] = direction;
            queue_.push_back(to);
        }
    }
}

std::optional<TileLight> RouteBuilder::findEnd(std::optional<TileLight> target) const {
    std::optional<TileLight> best;
    std::vector<TileLight> far;
    auto wayTo = [&](TileLight tile) { return std::abs(tile.x - target->x) + std::abs(tile.y - target->y); };
    for (int x = 0; x < tiles_.width(); x++)
        for (int y = 0; y < tiles_.height(); y++) {
            TileLight tile{x, y};
            if (!isReached(tile)) continue;
            // Of equally near tiles the first stays, the one with the smallest x and then y. The
            // start is always reached, so with a target there is always an end.
            if (target && (!best || wayTo(tile) < wayTo(*best))) best = tile;
            if (!target && distances_[index(tile)] > 5) far.push_back(tile);
        }
    if (!far.empty()) best = far[size_t(Random::shared().range(0, int(far.size())))];
    return best;
}

RouteBuilder::Route RouteBuilder::buildRoute(const IsoObject& walker, TileLight start,
                                             std::optional<TileLight> target) {
    if (!tiles_.has(start)) return {};
    // Also makes sure that isOpen calls isClouded only when it is set.
    avoidsClouds_ = target && isClouded;
    walk(walker, start, target);
    // If the clouds cut the target off, the whole walk is repeated without regard to them, and the
    // straightening then disregards them too.
    if (avoidsClouds_ && !isReached(*target)) {
        avoidsClouds_ = false;
        walk(walker, start, target);
    }
    auto end = findEnd(target);
    if (!end) return {};
    Route route{*end};
    // Each tile is left against the direction by which it was entered. The start has none, so the
    // loop must end there.
    while (route.back() != start) {
        TileLight way = steps[comeWith_[index(route.back())]];
        route.push_back({route.back().x - way.x, route.back().y - way.y});
    }
    std::ranges::reverse(route);
    return smoothRoute(walker, route);
}

// From each tile straight to the farthest one that a free line reaches.
RouteBuilder::Route RouteBuilder::smoothRoute(const IsoObject& walker, const Route& route) const {
    Route smooth{route[0]};
    for (size_t i = 0; i + 1 < route.size();) {
        size_t next = i + 1;
        // A tile that must be in the route stops the line, so it is kept as a corner. Direct
        // neighbours need no test, as the walk has already joined them.
        while (next + 1 < route.size() && !tiles_.mustBeInRoute(route[next]) &&
               visible(walker, route[i], route[next + 1]))
            next++;
        smooth.push_back(route[i = next]);
    }
    return smooth;
}

bool RouteBuilder::visible(const IsoObject& walker, TileLight from, TileLight to) const {
    return std::ranges::all_of(line(from, to), [&](TileLight tile) { return isOpen(walker, tile); });
}

RouteBuilder::Route RouteBuilder::line(TileLight start, TileLight end) {
    int ax = std::abs(end.x - start.x), ay = std::abs(end.y - start.y);
    int sx = end.x < start.x ? -1 : 1, sy = end.y < start.y ? -1 : 1;
    // The error tells when the shorter axis moves along. From (0, 0) to (4, 2) it runs 0, -4, 0,
    // -4, which gives (1, 1), (2, 1), (3, 2) and (4, 2).
    int longer = std::max(ax, ay), shorter = std::min(ax, ay), error = 2 * shorter - longer;
    Route tiles{start};
    for (int i = 0; i < longer; i++) {
        TileLight tile = tiles.back();
        bool isSlant = error >= 0;
        error += 2 * shorter - (isSlant ? 2 * longer : 0);
        if (ax >= ay || isSlant) tile.x += sx;
        if (ay > ax || isSlant) tile.y += sy;
        tiles.push_back(tile);
    }
    return tiles;
}

RouteBuilder::Route RouteBuilder::buildRouteToPossibleVicinity(const IsoObject& walker, TileLight start,
                                                               TileLight target, float minAngle,
                                                               float maxAngle) {
    auto lengthOf = [](const Route& route) {
        double length = 0;
        for (size_t i = 1; i < route.size(); i++)
            length += std::hypot(route[i].x - route[i - 1].x, route[i].y - route[i - 1].y);
        return length;
    };
    Route best;
    for (TileLight step : steps) {
        TileLight tile{target.x + step.x, target.y + step.y};
        // The direction of the look from the neighbour to the target, hence the minus signs: from
        // the neighbour at (-1, -1) it is 45 degrees, which fits a range of 30 to 90.
        float angle = toDegrees(std::atan2(float(-step.y), float(-step.x)));
        if (!tiles_.isFree(tile) ||
            std::abs(deltaAngle((minAngle + maxAngle) / 2, angle)) > (maxAngle - minAngle) / 2)
            continue;
        Route route = buildRoute(walker, start, tile);
        // buildRoute also returns routes that end short of the tile, so the end is compared.
        // Length is measured along the straightened lines.
        if (!route.empty() && route.back() == tile && (best.empty() || lengthOf(route) < lengthOf(best)))
            best = route;
    }
    return best;
}

}
