// A jointed figure in the world: the Bones below its node, which its moves turn. See Skeletal.
//
// It is one thing in the order of drawing, however its bones lie over each other.
#pragma once

#include "engine/draw/Renderer.h"
#include "engine/motion/Skeletal.h"
#include "engine/scene/Tinted.h"

namespace engine {

class Skeleton : public Renderer, public virtual Skeletal, public virtual Tinted {
public:
    Colour colour;

    SkeletonPlayer& player() override { return player_; }
    Bounds bounds() const override;
    void draw(Brush& brush) override;
    static void draw(Brush& brush, const SkeletonPlayer& player, const Colour& colour);

    Colour tint() const override { return colour; }
    void setTint(const Colour& tint) override { colour = tint; }

    void onLoaded() override { player_.onLoaded(); }
    void onEnable() override { player_.onEnable(); }
    void onMotion() override { player_.onMotion(); }
    static void describe(Describe<Skeleton>&);

private:
    SkeletonPlayer player_{*this};
};

}
