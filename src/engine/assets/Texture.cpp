/*
 * Fills textures from picture files or packed bytes and draws new ones through the effect of a
 * material. The effects change the pixels of a copy in place, so filtered() leaves its own texture
 * as it was. Both ways that change pixels here end with apply().
 */
#include "engine/assets/Texture.h"

#include "engine/assets/Material.h"
#include "engine/assets/ReadAhead.h"
#include "engine/base/Describe.h"

namespace engine {

DESCRIBE(Texture) {
    d.base<Asset>();
    d.field("width", &Texture::width);
    d.field("height", &Texture::height);
}

namespace {

// The mean of the pixels up to `radius` away along one axis, colours weighted by their alpha.
void blurLine(Pixel* line, int count, ptrdiff_t step, int radius) {
    // The line is overwritten from its start while the window still has to subtract old pixels,
    // hence the copy.
    std::vector<Pixel> from(count);
    for (int i = 0; i < count; i++) from[i] = line[i * step];
    std::array<int64_t, 4> sum{};
    auto add = [&](int i, int sign) {
        // Beyond the ends the outermost pixel repeats, so the window always holds 2 * radius + 1
        // pixels.
        const Pixel& p = from[std::clamp(i, 0, count - 1)];
        sum[0] += sign * p.r * p.a, sum[1] += sign * p.g * p.a, sum[2] += sign * p.b * p.a,
            sum[3] += sign * p.a;
    };
    for (int i = -radius; i <= radius; i++) add(i, 1);
    for (int i = 0; i < count; i++) {
        // Colours are divided by the sum of alpha, alpha by the number of pixels. One opaque red
        // pixel between two transparent ones gives red 65025 / 255 = 255 and alpha 255 / 3 = 85:
        // fainter, but not darker. The 1 avoids a division by zero where all is transparent.
        int64_t alpha = std::max<int64_t>(sum[3], 1), count = 2 * radius + 1;
        auto mean = [](int64_t sum, int64_t of) { return uint8_t((sum + of / 2) / of); };
        line[i * step] = {mean(sum[0], alpha), mean(sum[1], alpha), mean(sum[2], alpha), mean(sum[3], count)};
        // The window moves on by one pixel: one leaves, one enters. So the time doesn't depend on
        // the radius.
        add(i - radius, -1);
        add(i + radius + 1, 1);
    }
}

// Three times the mean comes close to the soft blur of a lens.
void blur(Picture& picture, int radius) {
    Pixel* pixels = picture.pixels().data();
    for (int pass = 0; pass < 3; pass++) {
        for (int y = 0; y < picture.height; y++)
            blurLine(pixels + ptrdiff_t(y) * picture.width, picture.width, 1, radius);
        for (int x = 0; x < picture.width; x++) blurLine(pixels + x, picture.height, picture.width, radius);
    }
}

void tint(Picture& picture, const Colour& colour) {
    auto times = [](uint8_t part, float by) {
        return uint8_t(float(part) * std::clamp(by, 0.f, 1.f) + 0.5f);
    };
    for (Pixel& p : picture.pixels())
        p = {times(p.r, colour.r), times(p.g, colour.g), times(p.b, colour.b), times(p.a, colour.a)};
}

void grey(Picture& picture) {
    // The weights add up to 256, so the shift by 8 keeps white at 255.
    for (Pixel& p : picture.pixels()) p.r = p.g = p.b = uint8_t((p.r * 77 + p.g * 150 + p.b * 29) >> 8);
}

}

Ref<Texture> Texture::create(int width, int height) { return new Texture(Picture(width, height)); }

Ref<Texture> Texture::fromFile(std::span<const uint8_t> bytes) {
    auto picture = Picture::fromFile(bytes);
    return picture ? new Texture(std::move(*picture)) : nullptr;
}

void Texture::onBytes(Bytes bytes) {
    // Without pixels only the fields count; they stay empty, which filtered() checks for.
    if (bytes.empty() && !ReadAhead::wantsPixels) return;
    // Width and height must be set before the bytes come. The product is taken in 64 bits so that
    // large sizes can't overflow an int; 2 x 3 pixels need 24 bytes.
    if (width < 0 || height < 0 || bytes.size() != uint64_t(width) * height * sizeof(Pixel))
        throw Error("a texture has " + std::to_string(bytes.size()) + " bytes for " + std::to_string(width) +
                    " x " + std::to_string(height) + " pixels");
    auto* first = reinterpret_cast<const Pixel*>(bytes.data());
    pixels().assign(first, first + bytes.size() / sizeof(Pixel));
    apply();
}

Ref<Texture> Texture::filtered(const Material& material) const {
    auto* result = new Texture(*this);
    if (pixels().empty()) return result; // nothing is drawn
    switch (material.effect) {
    case Effect::Copy:
        break;
    case Effect::Blur: {
        float radius = material.getFloat("radius");
        // A radius that is missing from the positive range, zero included, becomes 8.
        blur(*result, radius > 0 ? int(std::lround(radius)) : 8);
        break;
    }
    case Effect::Grey:
        grey(*result);
        break;
    case Effect::Tint:
        tint(*result, material.colour);
        break;
    }
    result->apply();
    return result;
}

}
