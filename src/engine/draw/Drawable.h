// What the drawing pass finds on scene nodes: components that cameras draw, and components that change how all below
// their node is drawn.
#pragma once

#include "engine/base/Affine.h"
#include "engine/base/Rect.h"

namespace engine {

class Brush;

class Drawable {
public:
    virtual ~Drawable() = default;
    virtual void draw(Brush&) = 0;

    // A higher one is drawn over a lower one: first the layer counts, then the order.
    virtual std::pair<int, int> sorting() const { return {0, 0}; }
};

// What a node hands down to those below it.
struct DrawState {
    // Inside a canvas things that leave their sorting at (0, 0) take the canvas's and are drawn in tree order.
    bool isInCanvas = false;
    std::pair<int, int> sorting;
    float alpha = 1;
    bool takesTouches = true;

    // Drawn is only what lies within this rectangle of its node's plane, and within `outer`.
    struct Clip {
        Affine place;
        Rect area;
        std::shared_ptr<const Clip> outer;
    };
    std::shared_ptr<const Clip> clip;
};

class DrawGroup {
public:
    virtual ~DrawGroup() = default;
    virtual void change(DrawState&) const = 0;
};

}
