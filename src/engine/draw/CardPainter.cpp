/*
 * Gathers triangles in one batch and sends it to SDL when the texture or the clip area changes,
 * before a capture and at the end of the frame. begin() must come first, as it reads the height by
 * which clip(), the draws and capture() turn upward coordinates into SDL's downward ones. Pictures
 * become textures on first use, halved according to how much they are shrunk, and stay in a cache
 * under their stamp and number of halvings. Shapes without a picture use a white pixel and so take
 * the same path.
 */
#include "engine/draw/CardPainter.h"

#include "engine/draw/Bitmap.h"

#include <SDL2/SDL.h>

namespace engine {

namespace {

// In bytes; textures are charged with the size of the bitmap they were made from.
constexpr size_t textureMemory = 256 << 20;

// Alpha is multiplied in; see Ink.
SDL_BlendMode layOver() {
    // SDL's ready-made blend mode would multiply the colour by alpha a second time.
    return SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA,
                                      SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE,
                                      SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
}

}

std::unique_ptr<CardPainter> CardPainter::make(std::shared_ptr<SDL_Renderer> renderer) {
    std::unique_ptr<CardPainter> painter(new CardPainter(std::move(renderer)));
    // A constructor can't return a failure, so the white texture tells: it is null when the
    // renderer refuses the texture or the blend mode.
    return painter->white_ ? std::move(painter) : nullptr;
}

std::unique_ptr<CardPainter> CardPainter::makeHidden(int width, int height) {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return nullptr;
    SDL_Window* window = SDL_CreateWindow("", 0, 0, width, height, 0);
    // A shared_ptr with its own deleter calls it for a null pointer too. So the window and the
    // video subsystem are given back even when no renderer came about.
    std::shared_ptr<SDL_Renderer> renderer(window ? SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED)
                                                  : nullptr,
                                           [window](SDL_Renderer* renderer) {
                                               if (renderer) SDL_DestroyRenderer(renderer);
                                               if (window) SDL_DestroyWindow(window);
                                               SDL_QuitSubSystem(SDL_INIT_VIDEO);
                                           });
    return renderer ? make(renderer) : nullptr;
}

CardPainter::CardPainter(std::shared_ptr<SDL_Renderer> renderer)
    : owner_(std::move(renderer)), renderer_(owner_.get()), textures_(textureMemory) {
    Bitmap white(1, 1, 1);
    white.row(0)[0] = whiteInk;
    white_ = upload(white);
}

// Defined here because the vector of SDL_Vertex needs the complete type to be destroyed, and the
// header only declares it.
CardPainter::~CardPainter() = default;

std::shared_ptr<SDL_Texture> CardPainter::upload(const Bitmap& bitmap) {
    std::shared_ptr<SDL_Texture> texture(SDL_CreateTexture(renderer_, SDL_PIXELFORMAT_RGBA32,
                                                           SDL_TEXTUREACCESS_STATIC, bitmap.width,
                                                           bitmap.height),
                                         SDL_DestroyTexture);
    if (!texture || SDL_SetTextureBlendMode(texture.get(), layOver()) != 0) return nullptr;
    SDL_SetTextureScaleMode(texture.get(), SDL_ScaleModeLinear);
    // Starting at row(0) with the full stride leaves out the border. The lowest row goes first, so
    // texture points count from below like those of the picture.
    SDL_UpdateTexture(texture.get(), nullptr, bitmap.row(0), bitmap.stride() * int(sizeof(uint32_t)));
    return texture;
}

CardPainter::Texture CardPainter::texture(const Picture& picture, double shrink) {
    // The card mixes four neighbours, so down to the half no pixel is left out.
    int halvings = 0;
    // A shrink of 5 goes to 2.5 and 1.25, which makes two halvings. The little above 2 keeps
    // rounding errors from halving a picture shown at just half its size. It ends when either side
    // is down to one pixel.
    for (; shrink > 2.01 && picture.width >> halvings > 1 && picture.height >> halvings > 1; shrink /= 2)
        halvings++;
    Key key{picture.stamp(), halvings};
    Texture& texture = textures_.use(key);
    // Marked as made even if the upload fails, so that a picture the card refuses isn't converted
    // again at each draw while its entry lasts.
    if (!std::exchange(texture.isMade, true)) {
        Bitmap pixels = Bitmap::of(picture, 0, 0, picture.width, picture.height);
        for (int i = 0; i < halvings; i++) pixels = pixels.halved();
        texture.data = upload(pixels);
        float scale = 1 / float(1 << halvings);
        // Halving rounds up, so the picture may not fill the texture: 5 pixels become 3, of which
        // it covers 2.5, and the scale is 0.83.
        texture.scale = {float(picture.width) * scale / float(pixels.width),
                         float(picture.height) * scale / float(pixels.height)};
        textures_.charge(key, pixels.bytes());
    }
    return texture;
}

void CardPainter::begin(const Colour& background) {
    SDL_GetRendererOutputSize(renderer_, &width_, &height_);
    // Otherwise the last clip area of the frame before would still hold.
    SDL_RenderSetClipRect(renderer_, nullptr);
    auto byte = [](float part) { return Uint8(std::clamp(part, 0.f, 1.f) * 255 + 0.5f); };
    SDL_SetRenderDrawColor(renderer_, byte(background.r), byte(background.g), byte(background.b), 255);
    SDL_RenderClear(renderer_);
}

void CardPainter::end() {
    flush();
    current_ = nullptr;
    textures_.endFrame();
    SDL_RenderPresent(renderer_);
}

void CardPainter::clip(const Rect& area) {
    // What waits was drawn under the old area and must go out before it changes.
    flush();
    auto round = [](float n) { return int(std::lround(n)); };
    int left = round(area.x), top = height_ - round(area.max().y);
    // Edges are rounded, not sizes, so neighbouring areas meet without a gap. With height 600, an
    // area from y 100 to 300 gets top 300 and h 200.
    SDL_Rect rect{left, top, round(area.max().x) - left, height_ - round(area.y) - top};
    if (rect.w <= 0 || rect.h <= 0) rect = {-1, -1, 1, 1}; // an empty one would clip nothing
    SDL_RenderSetClipRect(renderer_, &rect);
}

void CardPainter::use(std::shared_ptr<SDL_Texture> texture) {
    if (texture == current_) return;
    flush();
    // The batch shares ownership, so its texture lives until it is drawn even if the cache lets go
    // of it.
    current_ = std::move(texture);
}

void CardPainter::flush() {
    if (!triangles_.empty())
        SDL_RenderGeometry(renderer_, current_.get(), corners_.data(), int(corners_.size()),
                           triangles_.data(), int(triangles_.size()));
    corners_.clear();
    triangles_.clear();
}

void CardPainter::draw(const Picture& picture, const Rect& part, const Placement& placement, Ink ink) {
    auto [start, right, up] = placement;
    Vec2 places[] = {start, start + right, start + right + up, start + up}, min = part.min(),
         max = part.max();
    Vec2 points[] = {min, {max.x, min.y}, max, {min.x, max.y}};
    MeshCorner corners[4];
    for (int i = 0; i < 4; i++)
        corners[i] = {
            places[i], {points[i].x / float(picture.width), points[i].y / float(picture.height)}, ink};
    // The first triangle runs along the right side and then the up side, so the other draw()
    // measures the shrinking in both directions.
    constexpr int triangles[] = {0, 1, 2, 0, 2, 3};
    draw(&picture, corners, triangles);
}

void CardPainter::draw(const Picture* picture, std::span<const MeshCorner> corners,
                       std::span<const int> triangles) {
    if (triangles.size() < 3) return;
    Texture texture{white_, {}, true};
    if (picture) {
        const MeshCorner &a = corners[triangles[0]], &b = corners[triangles[1]], &c = corners[triangles[2]];
        Vec2 size(float(picture->width), float(picture->height));
        // Picture pixels for each screen pixel along an edge: 400 drawn over 100 give 4. An edge
        // without length gives 0 instead of a division by zero. Only two edges of the first
        // triangle are measured, and the larger value serves the whole mesh.
        auto shrink = [&](const MeshCorner& from, const MeshCorner& to) {
            float way = distance(from.place, to.place);
            return way > 0 ? ((to.picture - from.picture) * size).length() / way : 0;
        };
        texture = this->texture(*picture, std::max(shrink(a, b), shrink(b, c)));
        if (!texture.data) return;
    }
    use(texture.data);
    // Taken after use(), which may flush and empty the list; an earlier count would shift the
    // indices of this shape.
    int first = int(corners_.size());
    for (const MeshCorner& corner : corners) {
        SDL_Color ink;
        // The ink's bytes are taken over in memory order, as red, green, blue and alpha.
        std::memcpy(&ink, &corner.ink, sizeof ink);
        Vec2 point = corner.picture * texture.scale;
        corners_.push_back({{corner.place.x, float(height_) - corner.place.y}, ink, {point.x, point.y}});
    }
    for (int corner : triangles) triangles_.push_back(first + corner);
}

Picture CardPainter::capture() {
    // Triangles still waiting would be missing from the picture.
    flush();
    std::vector<Pixel> rows(size_t(width_) * height_);
    SDL_RenderReadPixels(renderer_, nullptr, SDL_PIXELFORMAT_RGBA32, rows.data(),
                         width_ * int(sizeof(Pixel)));
    Picture picture(width_, height_);
    // SDL's first row is the top one, while a picture starts with its lowest, so row 0 is read
    // from height_ - 1.
    for (int y = 0; y < height_; y++)
        std::copy_n(&rows[size_t(height_ - 1 - y) * width_], width_, &picture.pixels()[size_t(y) * width_]);
    return picture;
}

}
