#include "engine/draw/Bitmap.h"

#include "engine/draw/PixelRow.h"

namespace engine {

// Repeats the outermost pixels in the border, and looks where something is to be seen.
void Bitmap::finish() {
    for (int y = 0; y < height; y++) {
        row(y)[-1] = row(y)[0];
        row(y)[width] = row(y)[width - 1];
    }
    std::copy_n(row(0) - 1, width + 2, row(-1) - 1);
    std::copy_n(row(height - 1) - 1, width + 2, row(height) - 1);

    seen_.resize(size_t(height) + 1);
    for (int y = -1; y < height; y++) {
        auto isEmpty = [&](int x) { return (row(y)[x] | row(y + 1)[x]) == 0; };
        int begin = -1, end = width + 1;
        while (begin < end && isEmpty(begin)) begin++;
        while (begin < end && isEmpty(end - 1)) end--;
        seen_[size_t(y + 1)] = {begin, end};
    }
}

Bitmap Bitmap::of(const Picture& picture, int left, int bottom, int width, int height) {
    Bitmap bitmap(width, height, 1);
    for (int y = 0; y < height; y++) {
        const Pixel* from = &picture.pixels()[size_t(bottom + y) * picture.width + left];
        row::multiplyAlpha(bitmap.row(y), reinterpret_cast<const uint32_t*>(from), width);
    }
    bitmap.finish();
    return bitmap;
}

// An odd last row or column is mixed with the border, which repeats it.
Bitmap Bitmap::halved() const {
    Bitmap half((width + 1) / 2, (height + 1) / 2, 1);
    for (int y = 0; y < half.height; y++)
        row::read(half.row(y), *this, {1 << 16, (2 * y + 1) << 16, 2 << 16, 0}, half.width);
    half.finish();
    return half;
}

}
