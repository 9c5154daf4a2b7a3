// Fills shapes on a Bitmap. A pixel belongs to a shape when its centre lies in it, so shapes that share an edge meet
// without a gap and without covering anything twice.
#pragma once

#include "engine/base/Vec2.h"
#include "engine/draw/Bitmap.h"
#include "engine/draw/Ink.h"

namespace engine {

struct Box {
    int left = 0, bottom = 0, right = 0, top = 0; // right and top don't belong to it

    bool isEmpty() const { return left >= right || bottom >= top; }
    Box cut(const Box& to) const {
        return {std::max(left, to.left), std::max(bottom, to.bottom), std::min(right, to.right),
                std::min(top, to.top)};
    }
};

Box boxAround(std::span<const Vec2> points);

// A number that changes evenly over the plane.
struct Slope {
    double start = 0, right = 0, up = 0;

    double at(double x, double y) const { return start + right * x + up * y; }
    Slope operator*(double n) const { return {start * n, right * n, up * n}; }
    // With the given values at the corners of a triangle or a parallelogram; flat when these lie on one line.
    static Slope through(const Vec2 (&places)[3], const double (&values)[3]);
};

// What a shape is filled with.
struct Filling {
    const Bitmap* picture = nullptr; // with a border; none: white
    Slope u{}, v{};                  // the point of the picture, in its pixels
    Ink ink = whiteInk;
    // A second ink that isn't the same everywhere; parts are 0..1.
    const std::array<Slope, 4>* shades = nullptr;
};

// The corners go once round a convex shape, either way.
void fillShape(Bitmap& to, const Box& clip, std::span<const Vec2> corners, const Filling& filling);

}
