/*
 * Holds pixels, cuts parts out of them and turns them into image files and back through SDL. Rows
 * are stored from the bottom up, while SDL surfaces start at the top, so fromFile and toPng both
 * flip the rows as they copy. Stamps come from one atomic counter, so pictures made on different
 * threads don't get the same new one.
 */
#include "engine/assets/Picture.h"

#include <SDL2/SDL_image.h>

namespace engine {

namespace {

uint64_t nextStamp() {
    static std::atomic<uint64_t> last = 0;
    return ++last;
}

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

}

// Negative sizes become 0. The pixel count needs `this->`, as the plain names mean the unclamped
// parameters.
Picture::Picture(int width, int height)
    : width(std::max(width, 0)), height(std::max(height, 0)), pixels_(size_t(this->width) * this->height),
      stamp_(nextStamp()) {}

void Picture::apply() { stamp_ = nextStamp(); }

Picture Picture::cut(int left, int bottom, int width, int height) const {
    Picture part(width, height);
    if (pixels_.empty()) return part;
    // Only the overlap is copied. With left = -3 and a part 10 wide, source columns 0 to 6 land in
    // columns 3 to 9.
    int from = std::max(left, 0), until = std::min(left + part.width, this->width);
    for (int y = std::max(bottom, 0); y < std::min(bottom + part.height, this->height) && from < until; y++)
        std::copy_n(&pixels_[size_t(y) * this->width + from], until - from,
                    &part.pixels_[size_t(y - bottom) * part.width + from - left]);
    return part;
}

std::optional<Picture> Picture::fromFile(std::span<const uint8_t> bytes) {
    // Before the first picture, since the library's own way to do it later isn't made for threads.
    [[maybe_unused]] static const int formats = IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG);
    SDL_RWops* file = SDL_RWFromConstMem(bytes.data(), int(bytes.size()));
    if (!file) return {};
    // The 1 makes the library close the file, even when loading fails.
    Surface read(IMG_Load_RW(file, 1), SDL_FreeSurface);
    if (!read) return {};
    // This format has the bytes r, g, b, a in the order of Pixel, so that whole rows can be
    // copied.
    Surface plain(SDL_ConvertSurfaceFormat(read.get(), SDL_PIXELFORMAT_RGBA32, 0), SDL_FreeSurface);
    if (!plain) return {};
    Picture picture(plain->w, plain->h);
    for (int y = 0; y < picture.height; y++)
        std::memcpy(&picture.pixels_[size_t(picture.height - 1 - y) * picture.width],
                    static_cast<const char*>(plain->pixels) + ptrdiff_t(y) * plain->pitch,
                    picture.width * sizeof(Pixel));
    return picture;
}

Bytes Picture::toPng() const {
    Surface surface(SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_RGBA32),
                    SDL_FreeSurface);
    if (!surface) return {};
    for (int y = 0; y < height; y++)
        std::memcpy(static_cast<char*>(surface->pixels) + ptrdiff_t(y) * surface->pitch,
                    &pixels_[size_t(height - 1 - y) * width], width * sizeof(Pixel));

    Bytes png(size_t(surface->h) * surface->pitch + 65536); // never longer than the pixels and some headers
    SDL_RWops* file = SDL_RWFromMem(png.data(), int(png.size()));
    // The 0 keeps the file open, because its position afterwards is the length of the .png.
    bool written = IMG_SavePNG_RW(surface.get(), file, 0) == 0;
    png.resize(written ? SDL_RWtell(file) : 0);
    SDL_RWclose(file);
    return png;
}

}
