/*
 * Compares the fast loops over a row of pixels with plain arithmetic done one pixel at a time.
 * Laying is checked against a formula written out in the test, reading against the same function
 * asked for single pixels. Both go through every count from 1 to the longest, so that each way of
 * dividing a row into blocks and a rest comes up.
 */
#include "engine/draw/PixelRow.h"

#include "engine/base/Random.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// Shared by the tests, so the numbers one of them gets depend on what ran before it.
Random chance(1);
constexpr int longest = 40; // several times what a processor does at once, and each rest of it

// With alpha multiplied in. Some are empty, some opaque, in runs as pictures have them.
std::vector<uint32_t> someRow() {
    // Ends up with at least the longest count and up to 18 more, since the last run isn't cut off.
    std::vector<uint32_t> row;
    while (row.size() < longest) {
        int alpha = std::array{0, 255, chance.range(1, 255)}[size_t(chance.range(0, 3))];
        for (int run = chance.range(1, 20); run > 0; --run) {
            uint32_t pixel = uint32_t(alpha) << 24;
            // No part may exceed alpha in a picture that has it multiplied in; the upper end of
            // range() is excluded, hence the + 1.
            for (int part = 0; part < 3; ++part) pixel |= uint32_t(chance.range(0, alpha + 1)) << 8 * part;
            row.push_back(pixel);
        }
    }
    return row;
}

int partOf(uint32_t pixel, int part) { return int(pixel >> 8 * part & 0xff); }
int product(int a, int b) { return int(std::lround(a * b / 255.0)); }

}

TEST(PixelRow, laysEachPixelOverTheOneBelowWhateverTheirNumber) {
    // The last ink has colour but no alpha: it covers nothing and only adds light. A part of 200
    // gives 200 * 128 / 255 = 100, which over 180 below would be 280 and stops at 255.
    for (Ink ink : {whiteInk, Ink(0xffd8988a), Ink(0x2f271814), Ink(0x00808080)})
        for (int count = 1; count <= longest; ++count) {
            auto from = someRow(), before = someRow(), to = before;
            row::lay(to.data(), from.data(), count, ink);
            for (int i = 0; i < longest; ++i)
                for (int part = 0; part < 4; ++part) {
                    int rest = 255 - product(partOf(from[i], 3), partOf(ink, 3));
                    int below = partOf(before[i], part);
                    int above = product(partOf(from[i], part), partOf(ink, part));
                    // Pixels from count on must be left as they were, which shows a block written
                    // past the end.
                    int expected = i < count ? std::min(255, above + product(below, rest)) : below;
                    ASSERT_EQ(partOf(to[i], part), expected) << "pixel " << i << " of " << count;
                }
        }
}

TEST(PixelRow, readsInARowWhatItReadsOneByOne) {
    Picture figure(90, 3); // in its middle; beside it the picture is empty
    // Each row of the figure begins nine pixels farther right than the one before, at 20, 29 and
    // 38, so mixing up rows shows at its edge.
    for (int y = 0; y < figure.height; ++y)
        for (int x = 20 + 9 * y; x < 70; ++x)
            figure.pixels()[size_t(y * figure.width + x)] = std::bit_cast<Pixel>(someRow()[0]);
    Bitmap picture = Bitmap::of(figure, 0, 0, figure.width, figure.height);
    for (int32_t step : {0x4321, 0x10000, 0x1e240, -0x4321, -0x1e240})
        for (int count = 1; count <= longest; ++count) {
            // Places count in 65536ths of a pixel. The longest step is about 1.88, and 39 of them
            // cover 73.5 pixels, so a walk from either side stays within the 90.
            row::Walk walk{step > 0 ? 0x8000 : 89 << 16, 0x15000, step, 0};
            // Both begin as zeros, so whatever is written past count makes them differ.
            std::vector<uint32_t> together(longest), alone(longest);
            row::read(together.data(), picture, walk, count);
            for (int i = 0; i < count; ++i, walk.u += step) row::read(&alone[size_t(i)], picture, walk, 1);
            ASSERT_EQ(together, alone) << count << " with steps of " << step;
        }
}
