/*
 * Moves its node in each late frame to where a raised point over the target lies. Without a
 * target, onStart logs an error and switches the component off.
 */
#include "dialogue/spare/UIFollowTarget.h"

#include "core/log/DebugConsole.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Canvas.h"

namespace game {

DESCRIBE(UIFollowTarget) {
    d.base<Scriptlet>();
    d.field("target", &UIFollowTarget::target);
    d.field("overrideHeight", &UIFollowTarget::overrideHeight);
}

void UIFollowTarget::onStart() {
    if (target) return;
    DebugConsole::log("Parlivo: " + node()->name + " doesn't have a valid target to follow.", LogType::Error);
    setEnabled(false);
}

Vec3 UIFollowTarget::barkPosition() const { return target->position() + Vec3(0, overrideHeight, 0); }

bool UIFollowTarget::isVisible() const {
    auto camera = Camera::main();
    // A negative depth is behind the camera, where a projected point could still seem to lie on
    // the screen.
    return target && camera && camera->worldToViewport(barkPosition()).z >= 0;
}

void UIFollowTarget::onLateFrame() {
    if (!isVisible()) return;
    if (auto canvas = node()->inParents<Canvas>()) canvas->rootCanvas()->fit(); // the camera may have moved
    // Local positions count from the parent, so the point is converted into the parent's space;
    // its depth is dropped.
    Vec2 place = node()->parent()->toLocal(barkPosition()).xy();
    node()->setLocalPosition({place.x, place.y, 0});
}

}
