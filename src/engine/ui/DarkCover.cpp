/*
 * Paints the cover as one mesh around the hole, built anew at each call. The hole's node is
 * converted to the cover's own space, so its position and scale count wherever it stands in the
 * tree.
 */
#include "engine/ui/DarkCover.h"

#include "engine/base/Maths.h"
#include "engine/draw/Brush.h"
#include "engine/ui/UiRect.h"

namespace engine {

DESCRIBE(DarkCover) {
    d.base<Graphic>();
    d.field("hole", &DarkCover::hole);
}

// Between the edge of the rectangle and that of the hole lies a ring of quads, with a soft rim towards the hole.
void DarkCover::paint(Brush& brush, const Colour& shown) {
    Rect area = rect();
    Vec2 middle = area.centre(), radius;
    if (hole && hole->isActiveInTree()) {
        Affine toOwn = node()->world().inverse() * hole->world();
        auto size = hole->get<UiRect>();
        Vec2 half = (size ? size->size() : Vec2(1, 1)) / 2;
        middle = toOwn.origin.xy();
        // The axis lengths carry the scale: a width of 100 at scale 2 gives a radius of 100.
        radius = {toOwn.x.length() * half.x, toOwn.y.length() * half.y};
    }
    constexpr int parts = 48;
    constexpr float softness = 1.08f;
    Mesh mesh;
    for (int i = 0; i <= parts; ++i) {
        float angle = 2 * pi * float(i % parts) / parts; // without a seam at the end
        Vec2 way(std::cos(angle), std::sin(angle));
        // The offset of the middle is added so that the outer edge reaches far enough for a hole
        // away from the centre.
        Vec2 far = middle + way * (area.width + area.height + middle.length());
        // Three corners for each direction: clear at the hole, opaque at 1.08 times its radius,
        // opaque far out.
        Vec2 edges[] = {middle + way * radius, middle + way * radius * softness, far};
        for (Vec2 edge : edges) mesh.corners.push_back(edge);
        for (float alpha : {0.f, 1.f, 1.f}) mesh.colours.push_back(Colour(1, 1, 1, alpha));
        int at = i * 3;
        if (i < parts)
            for (int ring : {at, at + 1})
                mesh.triangles.insert(mesh.triangles.end(),
                                      {ring, ring + 1, ring + 4, ring, ring + 4, ring + 3});
    }
    brush.draw(nullptr, mesh, node()->world(), shown);
}

}
