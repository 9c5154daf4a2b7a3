#include "engine/draw/Bitmap.h"

#include "engine/draw/PixelRow.h"

namespace engine {

namespace {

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
        row::multiplyAlpha(bitmap.row(y), reinterpret_cast<const uint32_t*>(from), width);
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
