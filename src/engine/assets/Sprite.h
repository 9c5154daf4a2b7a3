// A part of a texture with a size in the world.
#pragma once

#include "engine/assets/Mesh.h"
#include "engine/assets/Texture.h"
#include "engine/base/Rect.h"

namespace engine {

class Sprite : public Asset {
public:
    // A square of a large picture that is mostly empty.
    struct Piece {
        Rect rect; // pixels of the texture
        Vec2 at;   // where its lower left lies in the sprite, in pixels
        static void describe(Describe<Piece>&);
    };

    static Ref<Sprite> create(Ref<Texture> texture, const Rect& rect, Vec2 pivot = {0.5f, 0.5f});

    Ref<Texture> texture;
    Rect rect; // pixels of the texture, from its lower left
    // If there are any, only these are drawn, and `rect` just tells the size. For a SpriteRenderer.
    std::vector<Piece> pieces;
    Vec2 pivot{0.5f, 0.5f}; // the node's place in the sprite: 0..1 from the lower left
    float pixelsPerUnit = 100;
    std::array<float, 4> border{}; // left, bottom, right, top: pixels that keep their size when drawn sliced

    Vec2 size() const { return rect.size() / pixelsPerUnit; } // in world units
    Rect bounds() const { return {-size() * pivot, size()}; } // around the node
    Mesh mesh() const;                                        // two triangles, white

    Object* as(const Type& wanted) override; // its picture, as a texture
    static void describe(Describe<Sprite>&);

private:
    Ref<Texture> cutOut_;
};

}
