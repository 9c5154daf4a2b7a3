/*
 * Collects a frame's strokes and paints them later, in strips that can be shared among threads.
 * Each strip goes through all strokes in the order they were added, so what overlaps comes out as
 * if painted by one thread. Strokes keep only pointers to their pictures, which must therefore
 * live until paint().
 */
#include "engine/draw/Strokes.h"

#include "engine/base/Workers.h"
#include "engine/draw/PixelRow.h"

namespace engine {

namespace {

constexpr int stripHeight = 48;
// Threads that have slept need longer for the same, so they are only woken for a frame that would take long.
constexpr int64_t enoughForOthers = 1'500'000; // stretched pixels

}

void Strokes::begin(Ink background) {
    strokes_.clear();
    stretchedPixels_ = 0;
    background_ = background;
}

void Strokes::copy(const Box& clip, const Bitmap& from, int x, int y, Ink ink) {
    // Without corners the stroke counts as a plain copy in paintRows.
    add({.area = clip.cut({x, y, x + from.width, y + from.height}),
         .filling = {.picture = &from, .ink = ink},
         .x = x,
         .y = y});
}

void Strokes::fill(const Box& clip, std::span<const Vec2> corners, const Filling& filling) {
    Stroke stroke{.area = clip.cut(boxAround(corners)), .filling = filling, .numCorners = corners.size()};
    std::ranges::copy(corners, stroke.corners.begin());
    // The caller's shades may be gone by then, so they are copied. The pointer is set again only
    // while painting, as strokes move when the vector grows.
    if (filling.shades) stroke.shades = *std::exchange(stroke.filling.shades, nullptr);
    add(stroke);
}

void Strokes::add(const Stroke& stroke) {
    const Box& area = stroke.area;
    if (area.isEmpty()) return;
    bool isStretched = stroke.numCorners && stroke.filling.picture;
    if (isStretched) stretchedPixels_ += int64_t(area.right - area.left) * (area.top - area.bottom);
    strokes_.push_back(stroke);
}

void Strokes::paint(Bitmap& to) {
    // At least 1, so that an empty bitmap doesn't divide by zero. In strips, 100 rows make 3: 48,
    // 48 and 4.
    int height = stretchedPixels_ > enoughForOthers ? stripHeight : std::max(to.height, 1);
    Workers::share((to.height + height - 1) / height, [&](int strip) {
        paintRows(to, strip * height, std::min((strip + 1) * height, to.height));
    });
    strokes_.clear();
    stretchedPixels_ = 0;
    // Strokes added after this, as after a capture, go over the picture instead of clearing it.
    background_.reset();
}

void Strokes::paintRows(Bitmap& to, int bottom, int top) const {
    if (background_) {
        std::vector<uint32_t> row(size_t(to.width), *background_);
        for (int y = bottom; y < top; y++) std::ranges::copy(row, to.row(y)); // faster than to fill it
    }
    for (const Stroke& stroke : strokes_) {
        // Cut to the strip, so no two threads write to the same row.
        Box area = stroke.area.cut({0, bottom, to.width, top});
        if (area.isEmpty()) continue;
        Filling filling = stroke.filling;
        if (stroke.numCorners) {
            if (stroke.shades) filling.shades = &*stroke.shades;
            fillShape(to, area, std::span(stroke.corners).first(stroke.numCorners), filling);
            continue;
        }
        for (int y = area.bottom; y < area.top; y++)
            row::lay(to.row(y) + area.left, filling.picture->row(y - stroke.y) + area.left - stroke.x,
                     area.right - area.left, filling.ink);
    }
}

}
