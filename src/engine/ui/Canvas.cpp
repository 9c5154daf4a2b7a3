/*
 * Fits the outermost canvas to the view of its camera and answers questions about the screen.
 * shownBy() goes through rootCanvas(), so nested canvases share the camera of the outermost one.
 * fit() gives only that one a size and place, while change() hands the sorting to what is drawn on
 * it.
 */
#include "engine/ui/Canvas.h"

#include "engine/base/Maths.h"
#include "engine/ui/UiRect.h"

namespace engine {

DESCRIBE(Canvas) {
    d.base<Scriptlet>();
    d.field("camera", &Canvas::camera);
    d.field("distance", &Canvas::distance);
    d.field("referenceSize", &Canvas::referenceSize);
    d.field("sortingLayer", &Canvas::sortingLayerName, &Canvas::setSortingLayer)
        .tag("names", "sortingLayers");
    d.field("sortingOrder", &Canvas::sortingOrder);
    d.field("overrideSorting", &Canvas::overrideSorting);
}

Ref<Canvas> Canvas::rootCanvas() const {
    Ref<Canvas> root = const_cast<Canvas*>(this);
    // Climbs to the very top, so the last canvas found is the outermost.
    for (auto above = node()->parent(); above; above = above->parent())
        if (auto canvas = above->get<Canvas>()) root = canvas;
    return root;
}

Ref<Camera> Canvas::shownBy() const {
    auto root = rootCanvas();
    return root->camera ? root->camera : Camera::main();
}

std::optional<Vec2> Canvas::toLocal(const Ref<SceneNode>& node, Vec2 screen) {
    auto canvas = node->inParents<Canvas>();
    auto camera = canvas ? canvas->shownBy() : nullptr;
    if (!camera) return {};
    return node->toLocal(camera->ray(screen).atZ(node->position().z)).xy();
}

Rect Canvas::pixelRect() const {
    auto camera = shownBy();
    return camera ? camera->pixelRect() : Rect();
}

void Canvas::onCreate() { fit(); }

void Canvas::fit() {
    auto shown = shownBy();
    if (!shown || rootCanvas() != this) return;
    auto rect = node()->get<UiRect>();
    if (!rect) rect = node()->add<UiRect>();
    Vec2 pixels = shown->pixelRect().size();
    // Without a picture area there is no shape to divide by, and the canvas stays as it was.
    if (pixels.x <= 0 || pixels.y <= 0) return;

    float shape = pixels.x / pixels.y;
    // For 1280 by 720, a square screen gives max(720, 1280) = 1280, so the canvas is 1280 by 1280.
    // A screen twice as wide as high gives max(720, 640) = 720 and a width of 1440.
    float height = std::max(referenceSize.y, referenceSize.x / shape);
    // The height in world units that the camera shows at this distance. An orthographic size of 5
    // gives 10, and the scale becomes 10 / 720.
    float seen =
        shown->orthographic ? 2 * shown->size : 2 * distance * std::tan(toRadians(shown->fieldOfView / 2));
    Affine view = shown->node()->world();
    Vec3 forward = shown->node()->directionToWorld({0, 0, 1});
    node()->setPosition(view.origin + forward * distance);
    node()->setRotation(shown->node()->rotation());
    node()->setLocalScale(Vec3(1, 1, 1) * (seen / height));
    rect->setSize({height * shape, height});
}

void Canvas::change(DrawState& state) const {
    if (!state.isInCanvas || overrideSorting) state.sorting = {sortingLayer, sortingOrder};
    state.isInCanvas = true;
}

}
