// A rotation. Angles are degrees; a positive turn about z is counter-clockwise on the screen.
// Euler angles (x, y, z) turn about z first, then x, then y.
#pragma once

#include "engine/base/Vec3.h"

namespace engine {

struct Quat {
    float x = 0, y = 0, z = 0, w = 1;

    constexpr Quat() = default;
    constexpr Quat(float x, float y, float z, float w) : x(x), y(y), z(z), w(w) {}

    static Quat fromEuler(Vec3 degrees);
    static Quat about(Vec3 axis, float degrees);
    static Quat looking(Vec3 direction, Vec3 up = {0, 1, 0}); // turns the z axis into the direction

    Vec3 euler() const;      // each angle from 0 to below 360
    Quat normalised() const; // all zeros give no rotation
    constexpr Quat inverse() const { return {-x, -y, -z, w}; }

    friend constexpr bool operator==(const Quat&, const Quat&) = default;
    friend Quat operator*(const Quat& a, const Quat& b); // b first, then a
    friend Vec3 operator*(const Quat&, Vec3);
};

Quat slerp(const Quat& a, const Quat& b, float t); // the short way round
float angleBetween(const Quat& a, const Quat& b);  // 0 to 180

}
