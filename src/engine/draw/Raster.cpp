/*
 * Turns a convex shape into runs of pixels, row by row. The heights at which edges cross the
 * middle of a row give the ends of its run. That run is read from the picture or starts white,
 * goes through the shades if there are any, and is laid on the bitmap with the ink. Slopes supply
 * the picture's place and the shades, so a row needs only a start and a step.
 */
#include "engine/draw/Raster.h"

#include "engine/draw/PixelRow.h"

namespace engine {

Box boxAround(std::span<const Vec2> points) {
    auto [left, right] = std::ranges::minmax(points, {}, &Vec2::x);
    auto [bottom, top] = std::ranges::minmax(points, {}, &Vec2::y);
    // Held within a million first, since turning a float that doesn't fit into an int is
    // undefined.
    auto whole = [](float n) { return int(std::clamp(n, -1e6f, 1e6f)); };
    return {whole(std::floor(left.x)), whole(std::floor(bottom.y)), whole(std::ceil(right.x)),
            whole(std::ceil(top.y))};
}

Slope Slope::through(const Vec2 (&places)[3], const double (&values)[3]) {
    double ax = places[1].x - places[0].x, ay = places[1].y - places[0].y, a = values[1] - values[0];
    double bx = places[2].x - places[0].x, by = places[2].y - places[0].y, b = values[2] - values[0];
    // Twice the area of the triangle, negative for one way round; the division cancels the sign.
    // Values 0, 8, 6 at (0, 0), (4, 0), (0, 2) give area 8, right 2 and up 3.
    double area = ax * by - bx * ay;
    if (area == 0) return {values[0], 0, 0};
    Slope slope{0, (a * by - b * ay) / area, (b * ax - a * bx) / area};
    slope.start = values[0] - slope.right * places[0].x - slope.up * places[0].y;
    return slope;
}

namespace {

// The first pixel whose centre isn't before the place.
int firstFrom(double place) { return int(std::ceil(std::clamp(place, -1e6, 1e6) - 0.5)); }

// Where the shape's edges cross the height y. An edge gives the same number whichever way it is walked.
std::pair<double, double> crossings(std::span<const Vec2> corners, double y) {
    // When no edge crosses, these stay the wrong way round, and the caller finds an empty row.
    double left = INFINITY, right = -INFINITY;
    for (size_t i = 0; i < corners.size(); i++) {
        Vec2 a = corners[i], b = corners[i + 1 < corners.size() ? i + 1 : 0];
        if (a.y > b.y) std::swap(a, b);
        // The lower end belongs to an edge and the upper doesn't, so a corner between two rising
        // edges counts once. Level edges drop out here, too, which keeps the division below from
        // being by zero.
        if (y < a.y || y >= b.y) continue;
        double x = a.x + (y - a.y) * (double(b.x) - a.x) / (double(b.y) - a.y);
        left = std::min(left, x);
        right = std::max(right, x);
    }
    return {left, right};
}

// Its rows all begin and end at the same places.
bool isUprightBox(std::span<const Vec2> c) {
    return c.size() == 4 && c[0].x == c[3].x && c[1].x == c[2].x && c[0].y == c[1].y && c[2].y == c[3].y;
}

// Kept in the picture, in 1/65536 of its pixels.
int32_t fixed(double place, int size) { return int32_t(std::clamp(place, 0.0, double(size)) * 65536); }

// The way of a row through its picture: in it at both ends, and so in between.
row::Walk walkOf(const Filling& filling, double x, double y, int count) {
    int width = filling.picture->width, height = filling.picture->height;
    double last = x + count - 1;
    int32_t u = fixed(filling.u.at(x, y), width), v = fixed(filling.v.at(x, y), height);
    // One step fewer than pixels, as both ends are pixels; a single pixel must not divide by zero.
    int steps = std::max(count - 1, 1);
    // Division rounds towards zero, so the last pixel can't pass the end: 10 in 3 steps gives 3
    // and stops at 9.
    return {u, v, (fixed(filling.u.at(last, y), width) - u) / steps,
            (fixed(filling.v.at(last, y), height) - v) / steps};
}

void shadeRow(uint32_t* pixels, const std::array<Slope, 4>& shades, double x, double y, int count) {
    std::array<float, 4> first, step;
    for (int part = 0; part < 4; part++) {
        first[part] = float(shades[part].at(x, y));
        step[part] = float(shades[part].right);
    }
    row::shade(pixels, count, first, step);
}

}

void fillShape(Bitmap& to, const Box& clip, std::span<const Vec2> corners, const Filling& filling) {
    auto [lowest, highest] = std::ranges::minmax(corners, {}, &Vec2::y);
    // From 0.4 to 2.5 these are rows 0 and 1, for the centre of row 2 lies on the upper edge.
    Box area = clip.cut({0, firstFrom(lowest.y), to.width, firstFrom(highest.y)});
    if (area.isEmpty()) return;

    static thread_local std::vector<uint32_t> buffer;
    // Reading a picture overwrites the row, so only its length matters then. Without one it must
    // be white again, whatever the last shape on this thread left.
    if (!filling.picture || buffer.size() < size_t(area.right - area.left))
        buffer.assign(area.right - area.left, whiteInk);
    uint32_t* row = buffer.data();
    bool isUpright = isUprightBox(corners);
    int left = 0, right = 0;
    row::Walk walk{};
    for (int y = area.bottom; y < area.top; y++) {
        if (!isUpright || y == area.bottom) {
            auto [from, until] = crossings(corners, y + 0.5);
            left = std::max(area.left, firstFrom(from));
            right = std::min(area.right, firstFrom(until));
            if (filling.picture && left < right) walk = walkOf(filling, left + 0.5, y + 0.5, right - left);
        } else if (filling.picture) {
            // Relies on the picture standing as upright as the box: from row to row only v
            // changes.
            walk.v = fixed(filling.v.at(left + 0.5, y + 0.5), filling.picture->height);
        }
        if (left >= right) continue;
        row::Range seen{0, right - left};
        if (filling.picture)
            seen = row::read(row, *filling.picture, walk, right - left);
        else if (filling.shades)
            std::fill_n(row, right - left, whiteInk);
        if (filling.shades) shadeRow(row, *filling.shades, left + 0.5, y + 0.5, right - left);
        row::lay(to.row(y) + left + seen.begin, row + seen.begin, seen.end - seen.begin, filling.ink);
    }
}

}
