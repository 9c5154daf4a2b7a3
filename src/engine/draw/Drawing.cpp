/*
 * Runs one frame of drawing: the order is collected once, then each camera in turn fills its
 * background and draws what it sees through a Brush of its own. After that, and also when there is
 * no painter, renderers that have just gone out of view raise their event.
 */
#include "engine/draw/Drawing.h"

#include "engine/draw/Brush.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Scenes.h"

namespace engine {

void Drawing::tellInvisible() const {
    std::vector<Ref<Renderer>> left; // told at the end: a listener may change anything
    for (const DrawOrder::Item& item : order_.items()) {
        auto* renderer = componentAs<Renderer>(item.part);
        if (!renderer || renderer->leftView.isEmpty()) continue;
        bool isVisible = renderer->isVisible();
        // The old value is replaced in any case, but only a change from visible to invisible
        // counts, so a renderer is told once for each time it leaves.
        if (std::exchange(renderer->wasVisible_, isVisible) && !isVisible) left.emplace_back(renderer);
    }
    for (auto& renderer : left)
        if (renderer) renderer->leftView.raise();
}

namespace {

// What the lowest camera would cover all with: the painter can begin with it. Else black without alpha.
Colour firstBackground(const std::vector<Ref<Camera>>& cameras) {
    bool coversAll =
        !cameras.empty() && cameras[0]->viewport == Rect(0, 0, 1, 1) && cameras[0]->background.a == 1;
    return coversAll ? cameras[0]->background : Colour(0, 0, 0, 0);
}

}

void Drawing::frame(Painter* painter) {
    order_.collect();
    if (painter) {
        auto cameras = Camera::all();
        Colour first = firstBackground(cameras);
        // The painter begins opaque either way. Only an alpha of 1 in `first` means that the
        // lowest camera's background is already there and needn't be filled again.
        painter->begin(first.withAlpha(1));
        for (const Ref<Camera>& camera : cameras) {
            View view(*camera);
            painter->clip(view.area);
            bool isThere = first.a == 1 && camera == cameras[0];
            if (camera->background.a > 0 && !isThere) painter->fill(view.area, inkOf(camera->background));

            Brush brush(*painter, view);
            const DrawState::Clip* clip = nullptr;
            for (const DrawOrder::Item* item : order_.seenBy(*camera, view)) {
                const DrawState& state = item->state;
                // The painter's clip is set only where it differs from that of the item before. A
                // null clip brings back the camera's whole area.
                if (clip != state.clip.get()) painter->clip(DrawOrder::areaOf(clip = state.clip.get(), view));
                brush.start((state.isInCanvas ? Colour() : Scenes::ambient).withAlpha(state.alpha));
                guarded([&] { item->thing->draw(brush); });
            }
        }
        painter->clipNothing();
    }
    tellInvisible();
}

}
