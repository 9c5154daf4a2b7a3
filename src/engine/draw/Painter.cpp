#include "engine/draw/Painter.h"

namespace engine {

void Painter::fill(const Rect& area, Ink ink) {
    Vec2 min = area.min(), max = area.max();
    MeshCorner corners[] = {
        {min, {}, ink}, {{max.x, min.y}, {}, ink}, {max, {}, ink}, {{min.x, max.y}, {}, ink}};
    constexpr int triangles[] = {0, 1, 2, 0, 2, 3};
    draw(nullptr, corners, triangles);
}

Picture Painter::captureSmall(int shrink) {
    Picture all = capture();
    return shrunk(all.pixels().data(), all.width, all.height, shrink);
}

Picture Painter::shrunk(const Pixel* pixels, int width, int height, int shrink) {
    Picture small(std::max(width / shrink, 1), std::max(height / shrink, 1));
    int wide = std::min(shrink, width), high = std::min(shrink, height);
    auto count = uint32_t(wide * high);
    for (int y = 0; y < small.height; y++)
        for (int x = 0; x < small.width; x++) {
            uint32_t redBlue = 0, green = 0; // two colours in one number, with room for their sums
            for (int row = 0; row < high; row++) {
                const Pixel* from = pixels + size_t(y * shrink + row) * width + x * shrink;
                for (int i = 0; i < wide; i++) {
                    auto pixel = std::bit_cast<uint32_t>(from[i]);
                    redBlue += pixel & 0xff00ff;
                    green += pixel >> 8 & 0xff;
                }
            }
            small.pixels()[size_t(y) * small.width + x] = {uint8_t((redBlue & 0xffff) / count),
                                                           uint8_t(green / count),
                                                           uint8_t((redBlue >> 16) / count), 255};
        }
    return small;
}

}
