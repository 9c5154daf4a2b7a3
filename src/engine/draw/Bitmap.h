// Pixels as the software painter works with them: rows from the bottom, four bytes red, green, blue, alpha, with
// alpha multiplied in. So one rule, `to = from + to * (1 - alpha)`, draws everything: what only adds light has
// alpha 0, and what is stretched gets no dark edges.
#pragma once

#include "engine/assets/Picture.h"

namespace engine {

namespace row {
struct Range {
    int begin = 0, end = 0; // which doesn't belong to it
};
}

class Bitmap {
public:
    // A border can be written and read like other pixels, at -1 and at width or height.
    Bitmap(int width = 0, int height = 0, int border = 0)
        : width(width), height(height), stride_(width + 2 * border), first_(border * stride_ + border),
          pixels_(size_t(stride_) * (height + 2 * border)), seen_(border ? size_t(height) + 2 : 0) {}

    // A part of a picture, with a border that repeats its outermost pixels.
    static Bitmap of(const Picture&, int left, int bottom, int width, int height);
    // Half as wide and high, rounded up. Needs a border and has one.
    Bitmap halved() const;

    int width, height; // for reading

    uint32_t* row(int y) { return pixels_.data() + first_ + ptrdiff_t(y) * stride_; }
    const uint32_t* row(int y) const { return pixels_.data() + first_ + ptrdiff_t(y) * stride_; }
    int stride() const { return stride_; }
    size_t bytes() const { return pixels_.size() * sizeof(uint32_t); }
    // Beside these columns the row and the one above it are empty. Needs a border.
    row::Range seen(int y) const {
        row::Range low = seen_[size_t(y + 1)], high = seen_[size_t(y + 2)];
        return {std::min(low.begin, high.begin), std::max(low.end, high.end)};
    }

private:
    // Make the border, when a row has been written and when all have.
    void endRow(int y);
    void end();

    int stride_, first_;
    std::vector<uint32_t> pixels_;
    std::vector<row::Range> seen_;
};

}
