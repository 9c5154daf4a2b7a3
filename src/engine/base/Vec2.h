// A point or a direction in the plane.
#pragma once

namespace engine {

struct Vec2 {
    float x = 0, y = 0;

    constexpr Vec2() = default;
    constexpr Vec2(float x, float y) : x(x), y(y) {}

    float length() const { return std::sqrt(lengthSquared()); }
    constexpr float lengthSquared() const { return x * x + y * y; }
    Vec2 normalised() const; // zero stays zero

    constexpr Vec2& operator+=(Vec2 b) { return *this = *this + b; }
    constexpr Vec2& operator-=(Vec2 b) { return *this = *this - b; }
    constexpr Vec2& operator*=(float n) { return *this = *this * n; }
    constexpr Vec2& operator/=(float n) { return *this = *this / n; }

    friend constexpr bool operator==(Vec2, Vec2) = default;
    friend constexpr Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
    friend constexpr Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
    friend constexpr Vec2 operator-(Vec2 a) { return {-a.x, -a.y}; }
    friend constexpr Vec2 operator*(Vec2 a, Vec2 b) { return {a.x * b.x, a.y * b.y}; }
    friend constexpr Vec2 operator*(Vec2 a, float n) { return {a.x * n, a.y * n}; }
    friend constexpr Vec2 operator*(float n, Vec2 a) { return a * n; }
    friend constexpr Vec2 operator/(Vec2 a, float n) { return {a.x / n, a.y / n}; }
};

constexpr float dot(Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; }
inline float distance(Vec2 a, Vec2 b) { return (a - b).length(); }

inline Vec2 Vec2::normalised() const {
    float n = length();
    return n > 0 ? *this / n : Vec2();
}

}
