/*
 * Draws each bone's sprite at the place the player gives it and joins the same places into the
 * bounds. The static draw needs no Skeleton, only a player and a colour.
 */
#include "engine/draw/Skeleton.h"

#include "engine/draw/Brush.h"

namespace engine {

DESCRIBE(Skeleton) {
    d.base<Renderer>().implements<Skeletal, Tinted>().order(2);
    d.field("colour", &Skeleton::colour);
    SkeletonPlayer::describe(d);
}

Bounds Skeleton::bounds() const {
    Bounds bounds;
    for (auto& bone : player_.bones()) {
        auto sprite = bone ? bone->sprite() : nullptr;
        // Empty slots and bones without a sprite add nothing, so a figure without sprites has
        // empty bounds.
        if (!sprite) continue;
        Vec2 min = sprite->bounds().min(), max = sprite->bounds().max();
        for (Vec2 corner : {min, Vec2(max.x, min.y), max, Vec2(min.x, max.y)})
            bounds.add(player_.placeOf(*bone).point(corner));
    }
    return bounds;
}

void Skeleton::draw(Brush& brush) {
    brush.use(sharedMaterial());
    draw(brush, player_, colour);
}

void Skeleton::draw(Brush& brush, const SkeletonPlayer& player, const Colour& colour) {
    for (auto& bone : player.bones())
        if (auto sprite = bone ? bone->sprite() : nullptr) brush.draw(*sprite, player.placeOf(*bone), colour);
}

}
