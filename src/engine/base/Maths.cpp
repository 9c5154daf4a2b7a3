/*
 * Angle differences, damped steps and rounding. The float and Vec2 forms of smoothDamp pass
 * through the Vec3 one, so all three share one formula.
 */
#include "engine/base/Maths.h"

namespace engine {

float deltaAngle(float from, float to) {
    // From 350 to 10 the difference is -340, and the remainder is 20.
    float delta = std::remainder(to - from, 360.f);
    return delta == -180 ? 180 : delta;
}

float lerpAngle(float from, float to, float t) { return from + deltaAngle(from, to) * t; }

float smoothDamp(float now, float to, float& speed, float time, float topSpeed, float dt) {
    Vec3 speed3(speed, 0);
    float result = smoothDamp(Vec3(now, 0), Vec3(to, 0), speed3, time, topSpeed, dt).x;
    speed = speed3.x;
    return result;
}

Vec2 smoothDamp(Vec2 now, Vec2 to, Vec2& speed, float time, float topSpeed, float dt) {
    Vec3 speed3 = speed;
    Vec2 result = smoothDamp(Vec3(now), Vec3(to), speed3, time, topSpeed, dt).xy();
    speed = speed3.xy();
    return result;
}

// A critically damped spring, with a rational approximation of its exponential: stable for any dt.
Vec3 smoothDamp(Vec3 now, Vec3 to, Vec3& speed, float time, float topSpeed, float dt) {
    if (dt <= 0) return now;
    float omega = 2 / std::max(time, 0.0001f);
    float x = omega * dt;
    float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);

    Vec3 way = now - to;
    float longest = topSpeed * time;
    // Limits the distance that drives the spring, and so the speed; `now - way` below is then a
    // nearer goal.
    if (way.length() > longest) way = way.normalised() * longest;
    Vec3 change = (speed + omega * way) * dt;
    speed = (speed - omega * change) * decay;
    Vec3 result = now - way + (way + change) * decay;

    // Positive when the result lies beyond `to` as seen from `now`.
    if (dot(to - now, result - to) > 0) { // it would pass the goal
        speed = {};
        return to;
    }
    return result;
}

double roundEven(double n) {
    bool isHalf = std::abs(n - std::trunc(n)) == 0.5;
    // Halving moves the tie away: 3.5 gives 1.75, rounds to 2 and doubles to 4.
    return isHalf ? 2 * std::round(n / 2) : std::round(n);
}

}
