// What Drawables draw with: it brings their shapes from the world onto the screen, as one camera sees them.
#pragma once

#include "engine/assets/Material.h"
#include "engine/assets/Sprite.h"
#include "engine/draw/Painter.h"
#include "engine/draw/View.h"

namespace engine {

class Brush {
public:
    Brush(Painter& painter, const View& view) : painter_(painter), view_(view) {}

    // For each thing anew: what its colours are multiplied by, and how it meets what is below it.
    void start(const Colour& tint) { tint_ = tint, blend_ = Blend::Alpha; }
    // Its colour takes the place of the tint: who has a material has a light of its own. None: nothing changes.
    void use(const Ref<Material>& material);

    // Both lie in the x-y plane of `place`. The part is given in pixels of the picture.
    void draw(const Picture& picture, const Rect& part, const Affine& place, const Rect& area,
              const Colour& colour);
    void draw(const Sprite& sprite, const Affine& place, const Colour& colour); // around the place's origin
    void draw(const Picture* picture, const Mesh& mesh, const Affine& place, const Colour& colour);

    // Draws a whole picture that was made for this scale (its pixels for each unit of the place's space), with its
    // lower left at the corner. When it is seen at its own size it comes to lie on whole pixels.
    void drawSharp(const Picture& picture, const Affine& place, Vec2 corner, float scale,
                   const Colour& colour);

    // What has been drawn so far on the whole screen, smaller; see Painter. Slow with a graphics card.
    Picture below(int shrink) const { return painter_.captureSmall(shrink); }

    // How many pixels a unit of the place's space takes on the screen, where it is longest.
    float pixelsPerUnit(const Affine& place) const;

private:
    Painter& painter_;
    const View& view_;
    Colour tint_;
    Blend blend_ = Blend::Alpha;
    std::vector<MeshCorner> corners_;
};

}
