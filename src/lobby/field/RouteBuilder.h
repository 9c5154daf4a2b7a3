// Finds the way of a person over the free tiles: eight directions, and then straight lines wherever nothing is between.
#pragma once

#include "lobby/field/FieldTiles.h"

namespace game {

class RouteBuilder {
public:
    using Route = std::vector<TileLight>;

    explicit RouteBuilder(const FieldTiles& tiles) : tiles_(tiles) {}

    std::function<bool(TileLight)> isClouded; // where people only go if there is no other way; may be missing

    // From the start to the target, or as near to it as can be; without a target to any tile that is far away. Empty
    // when the start lies outside, or nothing is far.
    Route buildRoute(const IsoObject& walker, TileLight start, std::optional<TileLight> target);
    // To the nearest free neighbour of the target from which it is seen at an angle between these degrees. Empty when
    // there is none.
    Route buildRouteToPossibleVicinity(const IsoObject& walker, TileLight start, TileLight target,
                                       float minAngle, float maxAngle);

    // The tiles of a straight line, both ends included.
    static Route line(TileLight start, TileLight end);

private:
    bool isOpen(const IsoObject& walker, TileLight tile) const;
    bool isReached(TileLight tile) const;
    size_t index(TileLight tile) const { return size_t(tile.y) * size_t(tiles_.width()) + size_t(tile.x); }
    void walk(const IsoObject& walker, TileLight start, std::optional<TileLight> target);
    std::optional<TileLight> findEnd(std::optional<TileLight> target) const;
    bool visible(const IsoObject& walker, TileLight from, TileLight to) const;
    Route smoothRoute(const IsoObject& walker, const Route& route) const;

    const FieldTiles& tiles_;
    bool avoidsClouds_ = false; // the route that is being built
    // Kept from route to route; by the tile's index.
    std::vector<int> distances_,
        comeWith_; // steps from the start, -1: not reached; the direction of the last one
    std::vector<TileLight> queue_;
};

}
