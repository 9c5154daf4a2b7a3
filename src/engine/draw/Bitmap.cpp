/*
 * Fills bitmaps row by row, either from a part of a picture or by mixing a larger bitmap down. The
 * order matters: a row's pixels come first, then endRow() adds its side borders and notes its
 * non-empty columns, and end() comes last, since it copies finished rows with their borders and
 * ranges.
 */
#include "engine/draw/Bitmap.h"

#include "engine/draw/PixelRow.h"

namespace engine {

// The border repeats the outermost pixels.
void Bitmap::endRow(int y) {
    uint32_t* pixels = row(y);
    pixels[-1] = pixels[0];
    pixels[width] = pixels[width - 1];
    int begin = -1, end = width + 1;
    while (begin < end && pixels[begin] == 0) begin++;
    while (begin < end && pixels[end - 1] == 0) end--;
    // An empty row gets a reversed range, so that its neighbour's wins in seen(): with width 4,
    // {5, -1} and {1, 3} give {1, 3}.
    seen_[size_t(y + 1)] = begin < end ? row::Range{begin, end} : row::Range{width + 1, -1};
}

void Bitmap::end() {
    for (auto [from, to] : {std::pair(0, -1), {height - 1, height}}) {
        std::copy_n(row(from) - 1, width + 2, row(to) - 1);
        seen_[size_t(to + 1)] = seen_[size_t(from + 1)];
    }
}

Bitmap Bitmap::of(const Picture& picture, int left, int bottom, int width, int height) {
    Bitmap bitmap(width, height, 1);
    for (int y = 0; y < height; y++) {
        const Pixel* from = &picture.pixels()[size_t(bottom + y) * picture.width + left];
        row::multiplyAlpha(bitmap.row(y), reinterpret_cast<const uint32_t*>(from), width);
        bitmap.endRow(y);
    }
    bitmap.end();
    return bitmap;
}

// An odd last row or column is mixed with the border, which repeats it.
Bitmap Bitmap::halved() const {
    Bitmap half((width + 1) / 2, (height + 1) / 2, 1);
    for (int y = 0; y < half.height; y++) {
        row::read(half.row(y), *this, {1 << 16, (2 * y + 1) << 16, 2 << 16, 0}, half.width);
        half.endRow(y);
    }
    half.end();
    return half;
}

}
