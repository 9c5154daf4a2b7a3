/*
 * Gathers a chain of key points once, on creation, and measures single cubic curves by adding up
 * straight pieces.
 */
#include "lobby/spare/CurveLengthCalculator.h"

namespace game {

DESCRIBE(CurveLengthCalculator) {
    d.base<Scriptlet>();
    d.field("startKP", &CurveLengthCalculator::startKP);
    d.field("partitionOrder", &CurveLengthCalculator::partitionOrder);
}

void CurveLengthCalculator::onCreate() {
    // The chain must have an end: a ring would never finish.
    for (auto point = startKP; point; point = point->nextPoint) curvesList_.push_back(point);
}

float CurveLengthCalculator::length(const std::array<Vec2, 4>& curve) const {
    std::array<Vec3, 4> points;
    std::ranges::copy(curve, points.begin());
    // Order 4 gives 16 pieces; one more doubles the work and follows the bends more closely.
    int count = 1 << partitionOrder;
    float sum = 0;
    for (int i = 0; i < count; i++)
        sum += distance(LobbyCurveSpline::bezier(points, float(i) / float(count)).xy(),
                        LobbyCurveSpline::bezier(points, float(i + 1) / float(count)).xy());
    return sum;
}

}
