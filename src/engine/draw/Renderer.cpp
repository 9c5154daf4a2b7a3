/*
 * Gives all that is drawn in the world its stored fields, its material and the test for being
 * seen. That test takes the bounds which the derived class reports and projects them into each
 * camera that shows the node's layer. Flat things can build those bounds with boundsOf.
 */
#include "engine/draw/Renderer.h"

#include "engine/draw/Camera.h"
#include "engine/draw/View.h"

namespace engine {

DESCRIBE(Renderer) {
    d.base<Scriptlet>().implements<Drawable>();
    d.field("sortingLayer", &Renderer::sortingLayerName, &Renderer::setSortingLayer)
        .tag("names", "sortingLayers");
    d.field("sortingOrder", &Renderer::sortingOrder);
    d.field("materials", &Renderer::materials);
}

Ref<Material> Renderer::sharedMaterial() const { return materials.empty() ? nullptr : materials[0]; }

Ref<Material> Renderer::material() {
    if (materials.empty()) materials.emplace_back();
    // Copies anew when the slot no longer holds the earlier copy, so that a material set since
    // then isn't changed for its other users.
    if (!materials[0] || materials[0] != ownMaterial_)
        materials[0] = ownMaterial_ = materials[0] ? new Material(*materials[0]) : new Material;
    return ownMaterial_;
}

Bounds Renderer::boundsOf(const Rect& area) const {
    Bounds bounds;
    Vec2 min = area.min(), max = area.max();
    for (Vec2 corner : {min, Vec2(max.x, min.y), max, Vec2(min.x, max.y)})
        bounds.add(node()->toWorld(corner));
    return bounds;
}

bool Renderer::isVisible() const {
    Bounds box = bounds();
    if (!isActive() || box.isEmpty()) return false;
    return std::ranges::any_of(Camera::all(), [&](const Ref<Camera>& camera) {
        if (!camera->sees(node()->layer)) return false;
        View view(*camera);
        Bounds seen;
        // Each bit picks one side: corner 5 is min x, max y, min z.
        for (int corner = 0; corner < 8; corner++) {
            Vec3 point =
                view.toScreen({corner & 1 ? box.min.x : box.max.x, corner & 2 ? box.min.y : box.max.y,
                               corner & 4 ? box.min.z : box.max.z});
            // Corners that aren't in front of the camera are left out; with none left it isn't
            // seen.
            if (point.z > 0) seen.add(Vec3(point.xy()));
        }
        Vec2 size = seen.size().xy();
        return !seen.isEmpty() && view.area.overlaps({seen.min.xy(), size});
    });
}

}
