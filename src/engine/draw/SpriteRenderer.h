// Shows a sprite at its node.
#pragma once

#include "engine/assets/Sprite.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Tinted.h"

namespace engine {

// Holds a sprite, its colour and whether it is mirrored; without a sprite it draws nothing and its
// bounds are empty. Tinting it simply sets the colour.
class SpriteRenderer : public Renderer, public virtual Tinted {
public:
    Ref<Sprite> sprite;
    Colour colour;
    bool flipX = false;

    Bounds bounds() const override;
    void draw(Brush&) override;

    Colour tint() const override { return colour; }
    void setTint(const Colour& tint) override { colour = tint; }
    static void describe(Describe<SpriteRenderer>&);
};

}
