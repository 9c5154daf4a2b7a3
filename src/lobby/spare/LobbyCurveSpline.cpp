/*
 * Places all its dots in the constructor, segment by segment. Each segment is halved until its
 * pieces are tiny, and the start of a piece becomes a dot if it is far enough from the last one.
 * Fewer than two key points give no dots.
 */
#include "lobby/spare/LobbyCurveSpline.h"

namespace game {

LobbyCurveSpline::LobbyCurveSpline(std::vector<KeyPoint> keyPoints) : keyPoints_(std::move(keyPoints)) {
    PlaneType plane = PlaneType::WATER;
    for (size_t segment = 0; segment + 1 < keyPoints_.size(); segment++) {
        // A plane lasts until a later key point names another.
        if (keyPoints_[segment].planeChange != PlaneType::NONE) plane = keyPoints_[segment].planeChange;
        sample(segment, 0, 1, plane);
    }
}

Vec3 LobbyCurveSpline::bezier(const std::array<Vec3, 4>& points, float t) {
    float s = 1 - t;
    return points[0] * (s * s * s) + points[1] * (3 * s * s * t) + points[2] * (3 * s * t * t) +
           points[3] * (t * t * t);
}

Vec3 LobbyCurveSpline::direction(size_t keyPoint) const {
    // The ends have no direction, so the control point beside each falls onto the end itself.
    if (keyPoint == 0 || keyPoint + 1 == keyPoints_.size()) return {};
    Vec3 place = keyPoints_[keyPoint].place;
    // Half the sum of two unit vectors: length 1 on a straight line, about 0.71 at a right angle,
    // 0 where the path turns back.
    return ((place - keyPoints_[keyPoint - 1].place).normalised() +
            (keyPoints_[keyPoint + 1].place - place).normalised()) /
           2;
}

Vec3 LobbyCurveSpline::value(size_t segment, float t) const {
    Vec3 from = keyPoints_[segment].place, to = keyPoints_[segment + 1].place;
    float reach = (to - from).length() / 2;
    return bezier({from, from + direction(segment) * reach, to - direction(segment + 1) * reach, to}, t);
}

void LobbyCurveSpline::sample(size_t segment, float from, float to, PlaneType plane) {
    Vec3 place = value(segment, from);
    if ((value(segment, to) - place).length() >= eps) {
        float middle = (from + to) / 2;
        // The first half comes first: the distance check compares with the last dot, so dots must
        // arrive in order.
        sample(segment, from, middle, plane);
        sample(segment, middle, to, plane);
    } else if (dots_.empty() || (place - dots_.back().place).length() >= step) {
        dots_.push_back({place, plane});
    }
}

}
