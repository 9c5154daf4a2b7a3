/*
 * Keeps a small, blurred and darkened copy of what was drawn below and enlarges it to the screen's
 * size in strips. The first paint takes the copy, the next eight add one strip each, and from then
 * on the strips are drawn; until then paintShade stands in with the same darkness. A changed
 * screen size makes the copy and all strips anew, at once if the picture was complete. The strips
 * depend on small_, width_ and height_, so take clears them before it sets these.
 */
#include "engine/ui/StillPicture.h"

#include "engine/assets/Mesh.h"
#include "engine/device/Screen.h"
#include "engine/draw/Brush.h"

namespace engine {

DESCRIBE(StillPicture) {
    d.base<Graphic>();
    d.field("veil", &StillPicture::veil);
    d.field("lowerVeil", &StillPicture::lowerVeil);
}

namespace {

constexpr int shrink = 4; // pixels of the screen for one of the small picture

// Two colours of a pixel are mixed at once. `share`: of the second one, in parts of 128.
Pixel mixed(Pixel a, Pixel b, uint32_t share) {
    // Each mask picks two channels with 8 free bits between them. A sum is at most 255 * 128 =
    // 32640, so it can't run into the channel above. With a share of 64, 100 and 200 give 19200 >>
    // 7 = 150.
    auto from = std::bit_cast<uint32_t>(a), to = std::bit_cast<uint32_t>(b);
    auto mix = [&](int shift) {
        return ((from >> shift & 0xff00ff) * (128 - share) + (to >> shift & 0xff00ff) * share) >> 7 &
               0xff00ff;
    };
    return std::bit_cast<Pixel>(mix(0) | mix(8) << 8);
}

// The neighbours of a place between pixels of the small picture.
struct Between {
    int first;
    uint32_t share; // of the next one
};
Between between(int place, int count) {
    // Counts in 128ths of a small pixel, from centre to centre. Place 6 gives 13 * 16 - 64 = 144:
    // pixel 1 and 16 parts of the next. Places before the first centre are held at 0.
    int parts = std::max((2 * place + 1) * 64 / shrink - 64, 0);
    return {std::min(parts / 128, count - 1), uint32_t(parts % 128)};
}

// Mixes each pixel with its neighbours along one axis.
void soften(Pixel* first, int count, int step) {
    Pixel before = first[0];
    for (int i = 0; i < count; i++) {
        // `before` keeps the old value of the pixel just overwritten. The weights are a quarter, a
        // half and a quarter, so a lone 100 among zeros becomes 25, 50, 25; at the ends the edge
        // pixel stands in for its missing neighbour.
        Pixel here = first[i * step], next = first[std::min(i + 1, count - 1) * step];
        first[i * step] = mixed(here, mixed(before, next, 64), 64);
        before = here;
    }
}

}

// What lies over the picture at this height, from 0, the lower edge, to 1.
Colour StillPicture::shade(float height) const {
    // The lower veil lies over the other one and fades with the power 2.5 of the way down. With
    // both at 0.5, the lower edge gets 0.5 + 0.5 * 0.5 = 0.75 and the upper edge 0.5. The small
    // minimum avoids a division by zero when both are clear.
    float down = 1 - height, low = lowerVeil.a * down * down * std::sqrt(down);
    float upper = veil.a * (1 - low), both = std::max(upper + low, 1e-3f);
    return {(veil.r * upper + lowerVeil.r * low) / both, (veil.g * upper + lowerVeil.g * low) / both,
            (veil.b * upper + lowerVeil.b * low) / both, upper + low};
}

void StillPicture::darken(Picture& picture) const {
    for (int y = 0; y < picture.height; y++) {
        Colour over = shade(float(y) / float(picture.height));
        float own = 1 - over.a, share = over.a * 255;
        std::array<float, 3> dark{over.r * share, over.g * share, over.b * share};
        for (int x = 0; x < picture.width; x++) {
            Pixel& p = picture.pixels()[size_t(y) * picture.width + x];
            p = {uint8_t(float(p.r) * own + dark[0]), uint8_t(float(p.g) * own + dark[1]),
                 uint8_t(float(p.b) * own + dark[2]), 255};
        }
    }
}

// As dark as the picture will be, but what happens below is still sharp, and moves.
void StillPicture::paintShade(Brush& brush, const Colour& shown) const {
    constexpr int count = 48;
    Rect area = rect();
    Mesh mesh;
    for (int i = 0; i < count; i++) {
        // Each band has one colour, that of its middle, so the mesh needs no corners shared
        // between bands.
        float bottom = area.y + area.height * float(i) / count, top = bottom + area.height / count;
        int first = int(mesh.corners.size());
        for (Vec2 corner : {Vec2(area.x, bottom), Vec2(area.x + area.width, bottom),
                            Vec2(area.x + area.width, top), Vec2(area.x, top)}) {
            mesh.corners.push_back({corner.x, corner.y, 0});
            mesh.colours.push_back(shade((float(i) + 0.5f) / count));
        }
        for (int corner : {0, 1, 2, 0, 2, 3}) mesh.triangles.push_back(first + corner);
    }
    brush.draw(nullptr, mesh, node()->world(), shown);
}

bool StillPicture::fitsScreen() const {
    return width_ == int(Screen::size().x) && height_ == int(Screen::size().y);
}

void StillPicture::addStrip() {
    // Both ends are rounded down in the same way, so strips meet without a gap even if the height
    // isn't a multiple of 8: with 1083, the first ones end at 135, 270 and 406.
    int bottom = height_ * int(strips_.size()) / stripCount;
    int height = height_ * int(strips_.size() + 1) / stripCount - bottom;
    Picture large(width_, height);
    std::vector<Between> columns(width_);
    for (int x = 0; x < width_; x++) columns[x] = between(x, small_.width);
    // One more than the width: the last pixel is doubled below, so that mixing with the next one
    // never reads past the end.
    std::vector<Pixel> row(small_.width + 1);
    for (int y = 0; y < height; y++) {
        auto [lower, up] = between(bottom + y, small_.height);
        const Pixel* below = &small_.pixels()[size_t(lower) * small_.width];
        const Pixel* above = lower + 1 < small_.height ? below + small_.width : below;
        for (int x = 0; x < small_.width; x++) row[x] = mixed(below[x], above[x], up);
        row[small_.width] = row[small_.width - 1];
        Pixel* to = &large.pixels()[size_t(y) * width_];
        for (int x = 0; x < width_; x++)
            to[x] = mixed(row[columns[x].first], row[columns[x].first + 1], columns[x].share);
    }
    large.apply();
    strips_.push_back(std::move(large));
}

void StillPicture::take(const Brush& brush) {
    strips_.clear();
    small_ = brush.below(shrink);
    width_ = int(Screen::size().x), height_ = int(Screen::size().y);
    // Blurs along the rows and then along the columns, and darkens last, so that the shade itself
    // stays unblurred.
    for (int y = 0; y < small_.height; y++)
        soften(&small_.pixels()[size_t(y) * small_.width], small_.width, 1);
    for (int x = 0; x < small_.width; x++) soften(&small_.pixels()[x], small_.height, small_.width);
    darken(small_);
}

void StillPicture::paint(Brush& brush, const Colour& shown) {
    Rect area = rect();
    auto draw = [&](size_t i) {
        float bottom = float(height_ * int(i) / stripCount) / float(height_) * area.height;
        brush.drawSharp(strips_[i], node()->world(), area.min() + Vec2(0, bottom), float(width_) / area.width,
                        shown);
    };
    bool wasComplete = strips_.size() == stripCount;
    bool isLoaded = framesToNext_ > 0 && --framesToNext_ == 0;
    // While this counts down, hidesAll is false, so what lies behind is still drawn and can be
    // taken again at the end.
    if (wasComplete && !fitsScreen()) framesToNext_ = framesToLoad;
    if (small_.width == 0 || !fitsScreen() || isLoaded) {
        // Has to come before anything is painted here, or the shade would be in the copy too.
        take(brush);
        if (!wasComplete) return paintShade(brush, shown);
        while (!isComplete()) addStrip();
    } else if (!wasComplete) {
        paintShade(brush, shown);
        addStrip();
        brush.start(Colour(1, 1, 1, 1 / 255.f)); // can't be seen, but makes it ready for the next time
        return draw(strips_.size() - 1);
    }
    for (size_t i = 0; i < strips_.size(); i++) draw(i);
}

}
