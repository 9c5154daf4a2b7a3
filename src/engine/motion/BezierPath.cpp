/*
 * Builds a path of cubic segments and finds points by their share of its length. add() measures
 * each segment in 32 straight steps and keeps the length up to the end of each; point() searches
 * these and has at() work out the place on the curve, and direction() compares two near points.
 */
#include "engine/motion/BezierPath.h"

namespace engine {

BezierPath::BezierPath(const std::vector<Vec3>& points) {
    // Stored paths have the two controls the other way round than add() takes them. Points after
    // the last full four are ignored: ten give two segments.
    for (size_t i = 0; i + 3 < points.size(); i += 4)
        add(points[i], points[i + 2], points[i + 1], points[i + 3]);
}

BezierPath BezierPath::through(const std::vector<Vec3>& points) {
    BezierPath path;
    for (size_t i = 1; i + 2 < points.size(); ++i) {
        Vec3 before = points[i - 1], start = points[i], end = points[i + 1], after = points[i + 2];
        // Along one axis, 0, 6, 12 and 24 give a segment from 6 to 12 with the controls 6 + 12 / 6
        // = 8 and 12 - 18 / 6 = 9. Neighbouring segments so meet in the same direction. Fewer than
        // four points give an empty path.
        path.add(start, start + (end - before) / 6, end - (after - start) / 6, end);
    }
    return path;
}

void BezierPath::add(Vec3 start, Vec3 startControl, Vec3 endControl, Vec3 end) {
    segments_.push_back({start, startControl, endControl, end});
    Vec3 last = start;
    for (int i = 0; i < steps; ++i) {
        Vec3 next = at(lengths_.size(), 1);
        lengths_.push_back(length() + distance(last, next));
        last = next;
    }
}

// Within one step, by time and not by length.
Vec3 BezierPath::at(size_t step, float part) const {
    auto& [a, b, c, d] = segments_[step / steps];
    float t = (float(step % steps) + part) / steps, u = 1 - t;
    return u * u * u * a + 3 * u * u * t * b + 3 * u * t * t * c + t * t * t * d;
}

Vec3 BezierPath::point(float share) const {
    if (segments_.empty()) return {};
    float way = std::clamp(share, 0.f, 1.f) * length();
    // Finds the first step that ends at or after the way: with ends at 2 and 4, a way of 3 is in
    // the second, at part (3 - 2) / 2 = 0.5.
    size_t step = size_t(std::lower_bound(lengths_.begin(), lengths_.end(), way) - lengths_.begin());
    step = std::min(step, lengths_.size() - 1);
    float before = step ? lengths_[step - 1] : 0, long_ = lengths_[step] - before;
    Vec3 point = at(step, long_ > 0 ? (way - before) / long_ : 0);
    return share == std::clamp(share, 0.f, 1.f) ? point : point + direction(share) * (share * length() - way);
}

Vec3 BezierPath::direction(float share) const {
    constexpr float near = 0.002f;
    // Keeps both points within 0 and 1; outside, point() would call direction() again, without
    // end.
    share = std::clamp(share, near, 1 - near);
    return (point(share + near) - point(share - near)).normalised();
}

}
