// The smooth way over a route of tiles: straight pieces, curves round the corners, and turns on the spot at its beginning
// and end. It is walked by a share of the whole, from 0 to 1.
//
// Points and directions are in tiles, angles in degrees: 0 leads along y, 90 along x.
#pragma once

#include "core/game.h"
#include "engine/base/Vec2.h"

namespace game {

class ComputableRoute {
public:
    // The route's first point is where the person's tile is; they themselves are at `start`. A turn on the spot counts as
    // `rotationLength` of way.
    ComputableRoute(const std::vector<Vec2>& route, Vec2 start, float rotationLength,
                    std::optional<float> startAngle, std::optional<float> finalAngle);
    ~ComputableRoute();

    struct Place {
        Vec2 position, tangent;
    };
    Place eval(float t) const;
    float totalLength() const { return totalLength_; } // 0: there is nowhere to go
    float lastTurn() const; // where the turn on the spot at the end begins; 1 without one

    class Segment;

private:
    std::vector<Vec2> pointsOf(const std::vector<Vec2>& route, Vec2 start, std::optional<float> startAngle,
                               std::optional<float> finalAngle) const;
    void addStraight(Vec2 from, Vec2 to);
    void addCorner(Vec2 from, Vec2 corner, Vec2 to);

    float rotationLength_, totalLength_ = 0;
    std::vector<std::unique_ptr<Segment>> parts_;
};

}
