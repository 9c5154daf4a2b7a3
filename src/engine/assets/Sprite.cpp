/*
 * Describes sprites, makes them from a texture and a rect, and turns them into what others draw: a
 * texture through as(), or a mesh of two triangles.
 */
#include "engine/assets/Sprite.h"

#include "engine/base/Describe.h"

namespace engine {

DESCRIBE(Sprite::Piece) {
    d.field("rect", &Sprite::Piece::rect);
    d.field("at", &Sprite::Piece::at);
}

DESCRIBE(Sprite) {
    d.base<Asset>();
    d.field("texture", &Sprite::texture);
    d.field("rect", &Sprite::rect);
    d.field("pieces", &Sprite::pieces);
    d.field("pivot", &Sprite::pivot);
    d.field("pixelsPerUnit", &Sprite::pixelsPerUnit);
    d.field("border", &Sprite::border);
}

Ref<Sprite> Sprite::create(Ref<Texture> texture, const Rect& rect, Vec2 pivot) {
    auto* sprite = new Sprite;
    sprite->name = texture ? texture->name : "";
    sprite->texture = texture;
    sprite->rect = rect;
    sprite->pivot = pivot;
    return sprite;
}

Object* Sprite::as(const Type& wanted) {
    if (!texture || !Type::of<Texture>().isA(wanted)) return nullptr;
    if (rect == Rect(0, 0, float(texture->width), float(texture->height))) return texture.get();
    // The cut happens at the first request; later ones get the same texture again. A sprite that
    // covers its whole texture needs no copy and returned above.
    if (!cutOut_) {
        cutOut_ = new Texture(texture->cut(int(rect.x), int(rect.y), int(rect.width), int(rect.height)));
        cutOut_->name = name;
    }
    return cutOut_.get();
}

Mesh Sprite::mesh() const {
    Mesh mesh;
    Vec2 whole = texture ? Vec2(float(texture->width), float(texture->height)) : rect.size();
    Rect area = bounds();
    for (Vec2 corner : {Vec2(0, 0), Vec2(1, 0), Vec2(1, 1), Vec2(0, 1)}) {
        mesh.corners.push_back(area.min() + corner * area.size());
        // Texture points are shares of the whole texture: for a rect at (64, 0) of 32 x 32 in a
        // texture of 128 x 64, the upper right corner gets (96 / 128, 32 / 64) = (0.75, 0.5).
        Vec2 pixel = rect.min() + corner * rect.size();
        mesh.texturePoints.push_back({pixel.x / whole.x, pixel.y / whole.y});
    }
    mesh.triangles = {0, 1, 2, 0, 2, 3};
    return mesh;
}

}
