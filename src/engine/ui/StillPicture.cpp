#include "engine/ui/StillPicture.h"

#include "engine/draw/Brush.h"

namespace engine {

DESCRIBE(StillPicture) {
    d.base<Graphic>();
    d.field("veil", &StillPicture::veil);
    d.field("lowerVeil", &StillPicture::lowerVeil);
}

namespace {

constexpr int shrink = 4; // pixels of the screen for one of the picture

using Sums = std::vector<std::array<uint16_t, 3>>;

// Each is mixed with its neighbours along one axis. That multiplies all by 4: with both axes there is just room for it.
void soften(Sums& pixels, int count, int step, int lines, int lineStep) {
    for (int line = 0; line < lines; line++) {
        auto* first = &pixels[size_t(line) * lineStep];
        auto before = first[0];
        for (int i = 0; i < count; i++) {
            auto here = first[i * step], next = first[std::min(i + 1, count - 1) * step];
            for (int c = 0; c < 3; c++) first[i * step][c] = uint16_t(before[c] + 2 * here[c] + next[c]);
            before = here;
        }
    }
}

}

Picture StillPicture::blurred(const Picture& screen) const {
    Picture small(std::max(screen.width / shrink, 1), std::max(screen.height / shrink, 1));
    Sums sums(small.pixels().size());
    for (int y = 0; y < small.height * shrink && y < screen.height; y++) {
        const Pixel* from = &screen.pixels()[size_t(y) * screen.width];
        auto* to = &sums[size_t(y / shrink) * small.width];
        for (int x = 0; x < small.width; x++, from += std::min(shrink, screen.width))
            for (int i = 0; i < std::min(shrink, screen.width); i++) {
                to[x][0] = uint16_t(to[x][0] + from[i].r);
                to[x][1] = uint16_t(to[x][1] + from[i].g);
                to[x][2] = uint16_t(to[x][2] + from[i].b);
            }
    }
    soften(sums, small.width, 1, small.height, small.width);
    soften(sums, small.height, small.width, small.width, 1);
    for (int y = 0; y < small.height; y++) {
        float down = 1 - float(y) / float(small.height), low = lowerVeil.a * down * down * std::sqrt(down);
        float own = (1 - veil.a) * (1 - low) / float(shrink * shrink * 16), upper = veil.a * (1 - low);
        std::array<float, 3> dark{(veil.r * upper + lowerVeil.r * low) * 255,
                                  (veil.g * upper + lowerVeil.g * low) * 255,
                                  (veil.b * upper + lowerVeil.b * low) * 255};
        for (int x = 0; x < small.width; x++) {
            auto& sum = sums[size_t(y) * small.width + x];
            auto mix = [&](int c) { return uint8_t(std::min(float(sum[c]) * own + dark[c] + 0.5f, 255.f)); };
            small.pixels()[size_t(y) * small.width + x] = {mix(0), mix(1), mix(2), 255};
        }
    }
    small.apply();
    return small;
}

void StillPicture::paint(Brush& brush, const Colour& shown) {
    if (picture_.width == 0) picture_ = blurred(brush.below());
    brush.draw(picture_, Rect(0, 0, float(picture_.width), float(picture_.height)), node()->world(), rect(),
               shown);
}

}
