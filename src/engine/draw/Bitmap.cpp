#include "engine/draw/Bitmap.h"

#include "engine/draw/PixelRow.h"

namespace engine {

namespace {

uint32_t multiplied(Pixel p) {
    auto times = [&](uint32_t part) { return (part * p.a + 127) / 255; };
    return times(p.r) | times(p.g) << 8 | times(p.b) << 16 | uint32_t(p.a) << 24;
}

// Repeats the outermost pixels in the border.
void fillBorder(Bitmap& bitmap) {
    for (int y = 0; y < bitmap.height; y++) {
        bitmap.row(y)[-1] = bitmap.row(y)[0];
        bitmap.row(y)[bitmap.width] = bitmap.row(y)[bitmap.width - 1];
    }
    std::copy_n(bitmap.row(0) - 1, bitmap.width + 2, bitmap.row(-1) - 1);
    std::copy_n(bitmap.row(bitmap.height - 1) - 1, bitmap.width + 2, bitmap.row(bitmap.height) - 1);
}

}

Bitmap Bitmap::of(const Picture& picture, int left, int bottom, int width, int height) {
    Bitmap bitmap(width, height, 1);
    for (int y = 0; y < height; y++) {
        const Pixel* from = &picture.pixels()[size_t(bottom + y) * picture.width + left];
        uint8_t alpha = 255;
        for (int x = 0; x < width; x++) alpha &= from[x].a;
        if (alpha == 255) // nothing to multiply, as in all of a large ground
            std::memcpy(bitmap.row(y), static_cast<const void*>(from), size_t(width) * sizeof(Pixel));
        else
            std::transform(from, from + width, bitmap.row(y), multiplied);
    }
    fillBorder(bitmap);
    return bitmap;
}

// An odd last row or column is mixed with the border, which repeats it.
Bitmap Bitmap::halved() const {
    Bitmap half((width + 1) / 2, (height + 1) / 2, 1);
    for (int y = 0; y < half.height; y++)
        row::read(half.row(y), *this, {1 << 16, (2 * y + 1) << 16, 2 << 16, 0}, half.width);
    fillBorder(half);
    return half;
}

}
