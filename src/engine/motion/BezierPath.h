// A way along cubic curves, walked at even speed. Lengths are measured over a few dozen points a segment.
#pragma once

#include "engine/base/Vec3.h"

namespace engine {

class BezierPath {
public:
    BezierPath() = default;
    // Four points a segment, in the order of all stored paths: start, END control, START control, end.
    explicit BezierPath(const std::vector<Vec3>& points);
    // Smoothly through all points but the first and the last, which only bend the ends.
    static BezierPath through(const std::vector<Vec3>& points);

    void add(Vec3 start, Vec3 startControl, Vec3 endControl, Vec3 end);

    // After a share of the length. Below 0 and above 1 it goes straight on.
    Vec3 point(float share) const;
    Vec3 direction(float share) const;
    float length() const { return lengths_.empty() ? 0 : lengths_.back(); }
    int segments() const { return int(segments_.size()); }

private:
    static constexpr int steps = 32; // measured in each segment

    Vec3 at(size_t step, float part) const;

    std::vector<std::array<Vec3, 4>> segments_; // start, start control, end control, end
    std::vector<float> lengths_;                // from the beginning to the end of each step
};

}
