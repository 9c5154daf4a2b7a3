// Draws with the graphics card, in batches of one texture.
#pragma once

#include "engine/draw/FrameCache.h"
#include "engine/draw/Painter.h"

struct SDL_Renderer;
struct SDL_Texture;
struct SDL_Vertex;

namespace engine {

class CardPainter : public Painter {
public:
    // Null when the renderer can't blend as we need it.
    static std::unique_ptr<CardPainter> make(std::shared_ptr<SDL_Renderer> renderer);
    // Draws into a window that nobody sees, to be compared with other painters. Null where the system has none.
    static std::unique_ptr<CardPainter> makeHidden(int width, int height);
    ~CardPainter() override;

    int width() const override { return width_; }
    int height() const override { return height_; }

    void begin(const Colour& background) override;
    void end() override;
    void clip(const Rect& area) override;
    void draw(const Picture&, const Rect& part, const Placement&, Ink) override;
    void draw(const Picture*, std::span<const MeshCorner>, std::span<const int> triangles) override;
    Picture capture() override;

private:
    struct Key {
        uint64_t stamp;
        int halvings;
        size_t hash() const { return stamp * 8 + halvings; }
        bool operator==(const Key&) const = default;
    };
    struct Texture {
        std::shared_ptr<SDL_Texture> data; // null when the card can't take it
        Vec2 scale;                        // from points of the whole picture to those of the texture
        bool isMade = false;
    };

    explicit CardPainter(std::shared_ptr<SDL_Renderer> renderer);
    Texture texture(const Picture& picture, double shrink);
    std::shared_ptr<SDL_Texture> upload(const class Bitmap& bitmap);
    void use(std::shared_ptr<SDL_Texture> texture);
    void flush();

    std::shared_ptr<SDL_Renderer> owner_;
    SDL_Renderer* renderer_;
    int width_ = 0, height_ = 0;
    std::shared_ptr<SDL_Texture> white_;
    FrameCache<Key, Texture> textures_;

    // What waits to be drawn, all with one texture.
    std::shared_ptr<SDL_Texture> current_;
    std::vector<SDL_Vertex> corners_;
    std::vector<int> triangles_;
};

}
