// A point or a direction in space.
#pragma once

#include "engine/base/Vec2.h"

namespace engine {

struct Vec3 {
    float x = 0, y = 0, z = 0;

    constexpr Vec3() = default;
    constexpr Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    constexpr Vec3(Vec2 v, float z = 0) : x(v.x), y(v.y), z(z) {}

    constexpr Vec2 xy() const { return {x, y}; }
    float length() const { return std::sqrt(lengthSquared()); }
    constexpr float lengthSquared() const { return x * x + y * y + z * z; }
    Vec3 normalised() const; // zero stays zero

    constexpr Vec3& operator+=(Vec3 b) { return *this = *this + b; }
    constexpr Vec3& operator-=(Vec3 b) { return *this = *this - b; }
    constexpr Vec3& operator*=(float n) { return *this = *this * n; }
    constexpr Vec3& operator/=(float n) { return *this = *this / n; }

    friend constexpr bool operator==(Vec3, Vec3) = default;
    friend constexpr Vec3 operator+(Vec3 a, Vec3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
    friend constexpr Vec3 operator-(Vec3 a, Vec3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
    friend constexpr Vec3 operator-(Vec3 a) { return {-a.x, -a.y, -a.z}; }
    friend constexpr Vec3 operator*(Vec3 a, Vec3 b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
    friend constexpr Vec3 operator*(Vec3 a, float n) { return {a.x * n, a.y * n, a.z * n}; }
    friend constexpr Vec3 operator*(float n, Vec3 a) { return a * n; }
    friend constexpr Vec3 operator/(Vec3 a, float n) { return {a.x / n, a.y / n, a.z / n}; }
};

constexpr float dot(Vec3 a, Vec3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
inline float distance(Vec3 a, Vec3 b) { return (a - b).length(); }
constexpr Vec3 cross(Vec3 a, Vec3 b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}

inline Vec3 Vec3::normalised() const {
    float n = length();
    return n > 0 ? *this / n : Vec3();
}

}
