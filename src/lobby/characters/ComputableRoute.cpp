/*
 * Turns route points into a chain of pieces and tells, for a share of the whole length, the place
 * and direction on it. The constructor gathers the points, adds short leads for the given angles,
 * lays straight pieces and corners in order, and only then spreads the lengths over shares from 0
 * to 1. eval() finds the piece for a share and asks it with a share of its own. Corners become
 * curves, or turns on the spot where the stretches beside them are very short.
 */
#include "lobby/characters/ComputableRoute.h"

#include "engine/base/Maths.h"

namespace game {

namespace {

constexpr float leadLength = 0.075f; // of the short pieces on which people turn on the spot
constexpr float cornerRadius = 0.7f;
constexpr float shortestPiece = 0.001f;
constexpr float smallTurn = 20; // degrees; a smaller one takes less time

// Sine gives x and cosine y, so 90 becomes (1, 0); angleOf() passes x first to atan2 to match.
Vec2 directionOf(float angle) { return {std::sin(toRadians(angle)), std::cos(toRadians(angle))}; }
float angleOf(Vec2 direction) { return toDegrees(std::atan2(direction.x, direction.y)); }

// At most half of each neighbouring stretch, so that the corners at its two ends can't overlap:
// between points 1 tile apart the radius is 0.5, not 0.7.
float radiusAt(Vec2 before, Vec2 corner, Vec2 after) {
    return std::min({cornerRadius, distance(before, corner) / 2, distance(corner, after) / 2});
}

}

class ComputableRoute::Segment {
public:
    Segment(Vec2 start, Vec2 finish) : start(start), finish(finish) {}
    virtual ~Segment() = default;
    virtual Place eval(float u) const { return {lerp(start, finish, u), (finish - start).normalised()}; }
    virtual float length() const { return distance(start, finish); }

    Vec2 start, finish;
    float tStart = 0, tFinish = 0;
};

namespace {

class BezierRouteSegment : public ComputableRoute::Segment {
public:
    BezierRouteSegment(Vec2 start, Vec2 centre, Vec2 finish) : Segment(start, finish), centre_(centre) {}
    ComputableRoute::Place eval(float u) const override {
        Vec2 from = lerp(start, centre_, u), to = lerp(centre_, finish, u);
        // This tangent isn't normalised, unlike that of a straight piece; only its direction can
        // be relied on.
        return {lerp(from, to, u), to - from};
    }
    // The two legs together, which is more than the curve itself: a right-angled corner of radius
    // 0.7 counts as 1.4, while the curve is about 1.14 long.
    float length() const override { return distance(start, centre_) + distance(centre_, finish); }

private:
    Vec2 centre_;
};

class RotationRouteSegment : public ComputableRoute::Segment {
public:
    RotationRouteSegment(Vec2 start, Vec2 finish, float startAngle, float finishAngle, float length)
        : Segment(start, finish), finishAngle(finishAngle), startAngle_(startAngle), length_(length) {}
    ComputableRoute::Place eval(float u) const override {
        return {lerp(start, finish, u), directionOf(lerpAngle(startAngle_, finishAngle, u))};
    }
    float length() const override {
        float turn = std::abs(deltaAngle(startAngle_, finishAngle));
        // A small turn counts in proportion to 180 degrees: with a length of 0.9, a turn by 10
        // counts as 0.05 and one by 90 as the full 0.9.
        return turn < smallTurn ? length_ * turn / 180 : length_;
    }

    float finishAngle;

private:
    float startAngle_, length_;
};

}

ComputableRoute::ComputableRoute(const std::vector<Vec2>& route, Vec2 start, float rotationLength,
                                 std::optional<float> startAngle, std::optional<float> finalAngle)
    : rotationLength_(rotationLength) {
    std::vector<Vec2> points = pointsOf(route, start, startAngle, finalAngle);
    for (size_t i = 0; i + 1 < points.size(); i++) {
        Vec2 from = points[i], to = points[i + 1], way = (to - from).normalised();
        bool isLast = i + 2 == points.size();
        float radius = isLast ? 0 : radiusAt(from, to, points[i + 2]);
        // Both ends are cut by the radius of the corner there, so that the pieces join. For (0,
        // 0), (0, 2), (2, 2) the first piece ends at (0, 1.3), the curve at (0.7, 2), and the
        // second piece goes on from there.
        addStraight(i > 0 ? from + way * radiusAt(points[i - 1], from, to) : from, to - way * radius);
        if (!isLast) addCorner(to - way * radius, to, to + (points[i + 2] - to).normalised() * radius);
    }
    for (auto& part : parts_) totalLength_ += part->length();
    float covered = 0;
    for (auto& part : parts_) {
        part->tStart = covered / totalLength_;
        covered += part->length();
        part->tFinish = covered / totalLength_;
    }
}

ComputableRoute::~ComputableRoute() = default;

// People leave in the direction in which they look, and arrive in the one in which they are to look.
std::vector<Vec2> ComputableRoute::pointsOf(const std::vector<Vec2>& route, Vec2 start,
                                            std::optional<float> startAngle,
                                            std::optional<float> finalAngle) const {
    std::vector<Vec2> points{start};
    // The start alone makes no pieces: the length stays 0 and eval() returns a default Place.
    if (route.size() < 2) return points;
    if (startAngle) {
        // One lead in the direction of sight, then one towards the route. The corner between them
        // is cut to legs of 0.0375, short enough for addCorner() to make it a turn on the spot.
        points.push_back(start + directionOf(*startAngle) * leadLength);
        points.push_back(points.back() + (route[1] - points.back()).normalised() * leadLength);
    }
    // The first route point is left out because `start` stands for it; the last follows below,
    // after its lead.
    points.insert(points.end(), route.begin() + 1, route.end() - 1);
    // One lead behind the goal, so that the last stretch runs in the final direction: for 90
    // degrees it lies 0.075 lower in x.
    if (finalAngle) points.push_back(route.back() - directionOf(*finalAngle) * leadLength);
    points.push_back(route.back());
    return points;
}

void ComputableRoute::addStraight(Vec2 from, Vec2 to) {
    // Between two corners one lead apart nothing is left after the cuts. Dropping that piece lets
    // addCorner() find the earlier turn as the last part.
    if (distance(from, to) >= shortestPiece) parts_.push_back(std::make_unique<Segment>(from, to));
}

void ComputableRoute::addCorner(Vec2 from, Vec2 corner, Vec2 to) {
    Vec2 in = corner - from, out = to - corner;
    float cross = in.x * out.y - in.y * out.x;
    // A cross product near 0 means one line, forwards or back. Only forwards is the sum longer
    // than the first leg, so a reversal isn't taken for a straight piece.
    if (std::abs(cross) < 1e-7f && (in + out).length() > in.length()) return addStraight(from, to);
    if (in.length() + out.length() > 2 * leadLength)
        return parts_.push_back(std::make_unique<BezierRouteSegment>(from, corner, to));
    auto* before = parts_.empty() ? nullptr : dynamic_cast<RotationRouteSegment*>(parts_.back().get());
    if (!before)
        return parts_.push_back(
            std::make_unique<RotationRouteSegment>(from, to, angleOf(in), angleOf(out), rotationLength_));
    // The earlier turn is extended to the new end: 0 to 90 followed by 90 to 120 becomes 0 to 120,
    // and counts as one length.
    before->finish = to; // one turn, not two
    before->finishAngle = angleOf(out);
}

ComputableRoute::Place ComputableRoute::eval(float t) const {
    t = std::clamp(t, 0.f, 1.f);
    // The last piece is taken in any case, since rounding may leave its tFinish just below 1.
    for (auto& part : parts_)
        if (t <= part->tFinish || part == parts_.back()) {
            float length = part->tFinish - part->tStart;
            return part->eval(length > 0 ? std::clamp((t - part->tStart) / length, 0.f, 1.f) : 1);
        }
    return {};
}

float ComputableRoute::lastTurn() const {
    bool isTurn = !parts_.empty() && dynamic_cast<RotationRouteSegment*>(parts_.back().get());
    return isTurn ? parts_.back()->tStart : 1;
}

}
