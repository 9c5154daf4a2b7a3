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
        if (std::exchange(renderer->wasVisible_, isVisible) && !isVisible) left.emplace_back(renderer);
    }
    for (auto& renderer : left)
        if (renderer) renderer->leftView.raise();
}

void Drawing::frame(Painter* painter) {
    order_.collect();
    if (painter) {
        painter->begin(Colour(0, 0, 0));
        for (const Ref<Camera>& camera : Camera::all()) {
            View view(*camera);
            painter->clip(view.area);
            if (camera->background.a > 0) painter->fill(view.area, inkOf(camera->background));

            Brush brush(*painter, view);
            const DrawState::Clip* clip = nullptr;
            for (const DrawOrder::Item* item : order_.seenBy(*camera, view)) {
                const DrawState& state = item->state;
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
