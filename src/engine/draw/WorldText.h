// Letters in the world, around their node.
#pragma once

#include "engine/draw/DrawnText.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Tinted.h"

namespace engine {

class WorldText : public Renderer, public virtual Tinted {
public:
    std::string text; // see TextLayout for its tags
    Colour colour;
    float size = 0.3f; // of the letters, in world units

    Bounds bounds() const override;
    void draw(Brush&) override;

    Colour tint() const override { return colour; }
    void setTint(const Colour& tint) override { colour = tint; }
    static void describe(Describe<WorldText>&);

private:
    DrawnText& drawn() const; // up to date

    mutable DrawnText drawn_;
};

}
