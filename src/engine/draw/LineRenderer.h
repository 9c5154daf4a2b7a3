// Draws a line through points of the world; its node's place doesn't matter..
#pragma once

#include "engine/draw/Renderer.h"
#include "engine/scene/Tinted.h"

namespace engine {

class LineRenderer : public Renderer, public virtual Tinted {
public:
    std::vector<Vec3> points;
    float width = 0.1f;  // in world units
    bool closed = false; // back to the first point
    Colour colour;

    Bounds bounds() const override;
    void draw(Brush&) override;

    Colour tint() const override { return colour; }
    void setTint(const Colour& tint) override { colour = tint; }
    static void describe(Describe<LineRenderer>&);
};

}
