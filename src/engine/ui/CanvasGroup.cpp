/*
 * Combines the settings of nested groups, for drawing and for use.
 */
#include "engine/ui/CanvasGroup.h"

namespace engine {

DESCRIBE(CanvasGroup) {
    d.base<Scriptlet>();
    d.field("alpha", &CanvasGroup::alpha);
    d.field("interactable", &CanvasGroup::interactable);
    d.field("takesTouches", &CanvasGroup::takesTouches);
}

bool CanvasGroup::allowsUse(const SceneNode& node) {
    // A disabled group doesn't block use.
    for (const SceneNode* at = &node; at; at = at->parent().get())
        if (auto group = at->get<CanvasGroup>(); group && group->isEnabled() && !group->interactable)
            return false;
    return true;
}

void CanvasGroup::change(DrawState& state) const {
    // Nested groups multiply: 0.5 within 0.5 shows 0.25. A false takesTouches can't be undone
    // further down.
    state.alpha *= alpha;
    state.takesTouches &= takesTouches;
}

}
