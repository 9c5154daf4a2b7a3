/*
 * Packs a picture as a .jpg of its colours and a separate compressed run of alpha values, since a
 * .jpg has no alpha. pack writes a mark, the .jpg and the alpha, and unpack reads them in that
 * order and joins them. unpack skips the mark without comparing it, so isPacked is the place to
 * find out what the bytes are. The .jpg is lossy, so colours may come back slightly changed.
 */
#include "engine/assets/PictureCompression.h"

#include "engine/assets/ByteReader.h"
#include "engine/assets/ByteWriter.h"
#include "engine/assets/Compression.h"

#include <SDL2/SDL_image.h>

namespace engine {

namespace {

constexpr std::string_view pictureMark = "picture";
constexpr int quality = 92; // of 100

std::string_view textOf(std::span<const uint8_t> bytes) {
    return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}

std::span<const uint8_t> bytesOf(std::string_view text) {
    return {reinterpret_cast<const uint8_t*>(text.data()), text.size()};
}

// What can't be seen takes the colours around it: an edge there would blur those that are seen.
void fillHoles(Picture& picture) {
    // Ends the recursion: halving rounds up, so a single pixel would stay one for ever.
    if (picture.pixels().size() <= 1) return;
    auto at = [](Picture& picture, int x, int y) -> Pixel& {
        return picture.pixels()[size_t(y) * picture.width + x];
    };
    // Rounded up so that an odd last column has a cell too: width 5 gives 3 cells, and x = 4 uses
    // cell 2.
    Picture half((picture.width + 1) / 2, (picture.height + 1) / 2);
    for (int y = 0; y < half.height; ++y)
        for (int x = 0; x < half.width; ++x) {
            int r = 0, g = 0, b = 0, seen = 0;
            for (int v = 2 * y; v < std::min(2 * y + 2, picture.height); ++v)
                for (int u = 2 * x; u < std::min(2 * x + 2, picture.width); ++u)
                    if (Pixel pixel = at(picture, u, v); pixel.a)
                        r += pixel.r, g += pixel.g, b += pixel.b, ++seen;
            // Averages only the seen pixels: reds of 100 and 200 beside two holes give 150. A cell
            // with none stays transparent, a hole for the next call to fill.
            if (seen) at(half, x, y) = {uint8_t(r / seen), uint8_t(g / seen), uint8_t(b / seen), 255};
        }
    fillHoles(half);
    // By now each cell of half has a colour, unless the whole picture is transparent. Seen pixels
    // aren't changed.
    for (int y = 0; y < picture.height; ++y)
        for (int x = 0; x < picture.width; ++x)
            if (!at(picture, x, y).a) at(picture, x, y) = at(half, x / 2, y / 2);
}

// As a .jpg file.
Bytes colours(Picture picture) {
    // Works on a copy, as filled holes also take the alpha 255 of their cell; the caller's picture
    // keeps its own.
    fillHoles(picture);
    std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> surface(
        SDL_CreateRGBSurfaceWithFormat(0, picture.width, picture.height, 32, SDL_PIXELFORMAT_RGBA32),
        SDL_FreeSurface);
    if (!surface) throw Error(SDL_GetError());
    // Row by row and upside down, as the surface starts at the top and its rows may be longer than
    // the pixels in them.
    for (int y = 0; y < picture.height; ++y)
        std::memcpy(static_cast<char*>(surface->pixels) + ptrdiff_t(y) * surface->pitch,
                    &picture.pixels()[size_t(picture.height - 1 - y) * picture.width],
                    size_t(picture.width) * sizeof(Pixel));
    Bytes file(picture.pixels().size() * sizeof(Pixel) +
               65536); // never longer than the pixels and some headers
    SDL_RWops* out = SDL_RWFromMem(file.data(), int(file.size()));
    bool isWritten = IMG_SaveJPG_RW(surface.get(), out, 0, quality) == 0;
    file.resize(isWritten ? size_t(SDL_RWtell(out)) : 0);
    SDL_RWclose(out);
    return file;
}

}

Bytes PictureCompression::pack(const Picture& picture) {
    Bytes alpha;
    for (const Pixel& pixel : picture.pixels()) alpha.push_back(pixel.a);
    ByteWriter out;
    out.text(pictureMark);
    out.text(textOf(colours(picture)));
    out.text(textOf(Compression::pack(alpha)));
    return std::move(out.bytes);
}

bool PictureCompression::isPacked(std::span<const uint8_t> bytes) {
    // One byte comes before the letters of the mark and is skipped; the size test makes sure there
    // is enough to compare.
    return bytes.size() > pictureMark.size() && textOf(bytes.subspan(1)).starts_with(pictureMark);
}

Bytes PictureCompression::unpack(std::span<const uint8_t> packed) {
    ByteReader in(packed);
    in.text();
    auto picture = Picture::fromFile(bytesOf(in.text()));
    Bytes alpha = Compression::unpack(bytesOf(in.text()));
    // The loop below counts by alpha, so both parts must have the same number of pixels.
    if (!picture || picture->pixels().size() != alpha.size())
        throw DamagedData("a packed picture is damaged");
    for (size_t i = 0; i < alpha.size(); ++i) {
        Pixel& pixel = picture->pixels()[i];
        // Pixels with alpha 0 become all zero, which drops the colours that fillHoles made up for
        // them.
        pixel = alpha[i] ? Pixel{pixel.r, pixel.g, pixel.b, alpha[i]} : Pixel();
    }
    auto* bytes = reinterpret_cast<const uint8_t*>(picture->pixels().data());
    // Four bytes for each pixel, from the lower left, without width or height: the caller has to
    // know those.
    return {bytes, bytes + alpha.size() * sizeof(Pixel)};
}

}
