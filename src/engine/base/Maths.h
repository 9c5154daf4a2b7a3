// Angles, and ways from one value to another.
#pragma once

#include "engine/base/Vec3.h"

namespace engine {

constexpr float pi = 3.14159265358979f;

constexpr float toRadians(float degrees) { return degrees * (pi / 180); }
constexpr float toDegrees(float radians) { return radians * (180 / pi); }

constexpr float lerp(float a, float b, float t) { return a + (b - a) * t; }
constexpr Vec2 lerp(Vec2 a, Vec2 b, float t) { return a + (b - a) * t; }
constexpr Vec3 lerp(Vec3 a, Vec3 b, float t) { return a + (b - a) * t; }

// With t kept within 0 and 1.
constexpr float lerpClamped(float a, float b, float t) { return lerp(a, b, std::clamp(t, 0.f, 1.f)); }
constexpr Vec2 lerpClamped(Vec2 a, Vec2 b, float t) { return lerp(a, b, std::clamp(t, 0.f, 1.f)); }
constexpr Vec3 lerpClamped(Vec3 a, Vec3 b, float t) { return lerp(a, b, std::clamp(t, 0.f, 1.f)); }

// Degrees, the shortest way round.
float deltaAngle(float from, float to); // above -180, at most 180
float lerpAngle(float from, float to, float t);

// A step towards `to` that gets slower near it and never passes it. `speed` is kept by the caller from step
// to step; `time` is about what the way takes, `dt` what has gone since the last step.
float smoothDamp(float now, float to, float& speed, float time, float topSpeed, float dt);
Vec2 smoothDamp(Vec2 now, Vec2 to, Vec2& speed, float time, float topSpeed, float dt);
Vec3 smoothDamp(Vec3 now, Vec3 to, Vec3& speed, float time, float topSpeed, float dt);

// To the nearest whole number, a half to the even one: 0.5 gives 0, 1.5 and 2.5 give 2.
double roundEven(double);

}
