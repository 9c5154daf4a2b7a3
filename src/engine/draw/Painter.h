// Draws pictures and triangles, one above the other, into a window or into memory. It knows neither scenes nor
// cameras: all places are screen pixels from the lower left.
#pragma once

#include "engine/assets/Picture.h"
#include "engine/base/Rect.h"
#include "engine/draw/Ink.h"

namespace engine {

// Where a picture lies: its lower left corner, and the ways from there to the lower right and to the upper left one.
struct Placement {
    Vec2 corner, right, up;
};

struct MeshCorner {
    Vec2 place;
    Vec2 picture; // 0..1 from the lower left of the whole picture
    Ink ink = whiteInk;
};

class Painter {
public:
    virtual ~Painter() = default;

    // The size in pixels, which may change from frame to frame.
    virtual int width() const = 0;
    virtual int height() const = 0;

    // A frame starts with everything in the background's colour and unclipped.
    virtual void begin(const Colour& background) = 0;
    virtual void end() = 0;

    // What is drawn from now on is cut to this rectangle, in whole pixels.
    virtual void clip(const Rect& area) = 0;
    void clipNothing() { clip(Rect(0, 0, float(width()), float(height()))); }

    // Draws a part of the picture, given in its pixels.
    virtual void draw(const Picture&, const Rect& part, const Placement&, Ink) = 0;
    // Without a picture only the inks are drawn. Three indices make a triangle.
    virtual void draw(const Picture*, std::span<const MeshCorner>, std::span<const int> triangles) = 0;
    // Plain colour.
    void fill(const Rect& area, Ink);

    // What has been drawn so far. Slow with a graphics card.
    virtual Picture capture() = 0;
    // The same in a smaller picture: a pixel is the mean of so many along each axis, 16 at most.
    virtual Picture captureSmall(int shrink);

protected:
    static Picture shrunk(const Pixel* pixels, int width, int height, int shrink);
};

}
