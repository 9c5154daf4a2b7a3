// A rectangle whose (x, y) is the corner of the smallest coordinates. Sizes aren't negative.
#pragma once

#include "engine/base/Vec2.h"

namespace engine {

struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    constexpr Rect() = default;
    constexpr Rect(float x, float y, float width, float height) : x(x), y(y), width(width), height(height) {}
    constexpr Rect(Vec2 min, Vec2 size) : x(min.x), y(min.y), width(size.x), height(size.y) {}

    constexpr Vec2 min() const { return {x, y}; }
    constexpr Vec2 max() const { return {x + width, y + height}; }
    constexpr Vec2 size() const { return {width, height}; }
    constexpr Vec2 centre() const { return {x + width / 2, y + height / 2}; }

    // The lower and left edges belong to the rectangle, the others don't.
    constexpr bool contains(Vec2 p) const {
        return p.x >= x && p.x < x + width && p.y >= y && p.y < y + height;
    }
    constexpr bool overlaps(const Rect& b) const {
        return x < b.x + b.width && b.x < x + width && y < b.y + b.height && b.y < y + height;
    }

    friend constexpr bool operator==(const Rect&, const Rect&) = default;
};

}
