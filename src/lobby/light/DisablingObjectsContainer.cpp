/*
 * Signs up with the scene's light controller while it is enabled, and turns the progress it is
 * given into the alpha of two lists of sprites: at 0.25 those of the day get 0.75, those of the
 * night 0.25.
 */
#include "lobby/light/DisablingObjectsContainer.h"

#include "core/registry/SceneComponentProvider.h"
#include "lobby/light/FXController.h"

namespace game {

DESCRIBE(DisablingObjectsContainer) {
    d.base<Scriptlet>();
    d.field("daySpriteRenderers", &DisablingObjectsContainer::daySpriteRenderers);
    d.field("nightSpriteRenderers", &DisablingObjectsContainer::nightSpriteRenderers);
}

void DisablingObjectsContainer::onEnable() {
    if (auto light = S::di<FXController>()) light->registerDisablingObject(this);
}

void DisablingObjectsContainer::onDisable() {
    if (auto light = S::di<FXController>()) light->unregisterDisablingObject(this);
}

void DisablingObjectsContainer::setDayTime(float progress) {
    auto show = [](const std::vector<Ref<SpriteRenderer>>& renderers, float alpha) {
        for (auto& renderer : renderers) {
            if (!renderer) continue;
            // At alpha 0 the whole node goes off, and the colour keeps its last alpha until the
            // sprite is shown again.
            renderer->node()->setActive(alpha > 0);
            if (alpha > 0) renderer->colour.a = alpha;
        }
    };
    show(daySpriteRenderers, 1 - progress);
    show(nightSpriteRenderers, progress);
}

}
