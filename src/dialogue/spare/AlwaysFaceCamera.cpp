/*
 * Aims the node at the main camera's position, and leaves it as it is while there is none.
 */
#include "dialogue/spare/AlwaysFaceCamera.h"

#include "engine/draw/Camera.h"
#include "engine/scene/SceneNode.h"

namespace game {

DESCRIBE(AlwaysFaceCamera) {
    d.base<Scriptlet>();
    d.field("yAxisOnly", &AlwaysFaceCamera::yAxisOnly);
}

void AlwaysFaceCamera::onFrame() {
    auto camera = Camera::main();
    if (!camera) return;
    Vec3 point = camera->node()->position();
    // A point at the node's own height keeps it from tipping.
    if (yAxisOnly) point.y = node()->position().y;
    node()->lookAt(point);
}

}
