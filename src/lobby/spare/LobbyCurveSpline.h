// A smooth curve through key points, with dots along it that are `step` apart.
#pragma once

#include "core/game.h"
#include "engine/base/Vec3.h"

namespace game {

enum class PlaneType { NONE, WATER, GROUND };

class LobbyCurveSpline {
public:
    struct KeyPoint {
        Vec3 place;
        PlaneType planeChange = PlaneType::NONE; // what the curve runs over from here on; NONE: as before
    };
    struct Dot {
        Vec3 place;
        PlaneType plane;
    };
    static constexpr float eps = 0.01f, step = 1;

    explicit LobbyCurveSpline(std::vector<KeyPoint> keyPoints);

    Vec3 value(size_t segment, float t) const; // t from 0 to 1 along the way to the next key point
    const std::vector<Dot>& allPoints() const { return dots_; }

    static Vec3 bezier(const std::array<Vec3, 4>& points, float t);

private:
    Vec3 direction(size_t keyPoint) const;
    void sample(size_t segment, float from, float to, PlaneType plane);

    std::vector<KeyPoint> keyPoints_;
    std::vector<Dot> dots_;
};

}
