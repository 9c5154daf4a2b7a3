/*
 * After each frame's movements, lowers its node by as much as the tallest active child would rise
 * above the root canvas.
 */
#include "dialogue/ui/screen/HeadRoom.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/UiRect.h"

namespace game {

DESCRIBE(HeadRoom) {
    d.base<Scriptlet>();
    d.field("height", &HeadRoom::height);
}

void HeadRoom::onLateFrame() {
    auto canvas = node()->inParents<Canvas>();
    if (!canvas) return;
    auto screen = canvas->rootCanvas()->node();
    float size = 0; // those who listen are smaller
    for (auto& person : node()->children())
        if (person->isActive()) size = std::max(size, person->localScale().y);
    // Measured from the parent: the node's own position already holds the last sinking and would
    // make the result swing.
    float top = screen->toLocal(node()->parent()->position()).y + height * size;
    float overflow = std::max(top - screen->get<UiRect>()->rect().max().y, 0.f);
    Vec3 place = node()->localPosition();
    node()->setLocalPosition({place.x, -overflow, place.z});
}

}
