#include "engine/assets/Picture.h"

#include <SDL_image.h>

namespace engine {

namespace {

uint64_t nextStamp() {
    static std::atomic<uint64_t> last = 0;
    return ++last;
}

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

}

Picture::Picture(int width, int height)
    : width(std::max(width, 0)), height(std::max(height, 0)), pixels_(size_t(this->width) * this->height),
      stamp_(nextStamp()) {}

void Picture::apply() { stamp_ = nextStamp(); }

std::optional<Picture> Picture::fromFile(std::string_view bytes) {
    SDL_RWops* file = SDL_RWFromConstMem(bytes.data(), int(bytes.size()));
    if (!file) return {};
    Surface read(IMG_Load_RW(file, 1), SDL_FreeSurface);
    if (!read) return {};
    Surface plain(SDL_ConvertSurfaceFormat(read.get(), SDL_PIXELFORMAT_RGBA32, 0), SDL_FreeSurface);
    if (!plain) return {};
    Picture picture(plain->w, plain->h);
    for (int y = 0; y < picture.height; y++)
        std::memcpy(&picture.pixels_[size_t(picture.height - 1 - y) * picture.width],
                    static_cast<const char*>(plain->pixels) + ptrdiff_t(y) * plain->pitch,
                    picture.width * sizeof(Pixel));
    return picture;
}

std::string Picture::toPng() const {
    Surface surface(SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_RGBA32), SDL_FreeSurface);
    if (!surface) return {};
    for (int y = 0; y < height; y++)
        std::memcpy(static_cast<char*>(surface->pixels) + ptrdiff_t(y) * surface->pitch,
                    &pixels_[size_t(height - 1 - y) * width], width * sizeof(Pixel));

    std::string png(surface->h * surface->pitch + 65536, '\0'); // never longer than the pixels and some headers
    SDL_RWops* file = SDL_RWFromMem(png.data(), int(png.size()));
    bool written = IMG_SavePNG_RW(surface.get(), file, 0) == 0;
    png.resize(written ? SDL_RWtell(file) : 0);
    SDL_RWclose(file);
    return png;
}

}
