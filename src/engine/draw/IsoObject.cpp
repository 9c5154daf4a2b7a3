/*
 * Turns a position in isometric tiles into the node's place, by way of the scene's IsoWorld.
 */
#include "engine/draw/IsoObject.h"

#include "engine/draw/IsoWorld.h"
#include "engine/scene/Scenes.h"

namespace engine {

DESCRIBE(IsoObject) {
    d.base<Scriptlet>();
    d.field("position", &IsoObject::position_);
    d.field("size", &IsoObject::size);
}

void IsoObject::setPosition(Vec3 position) {
    position_ = position;
    place();
}

void IsoObject::place() {
    if (node()->isBlueprint()) return;
    // The node's z is kept, because IsoWorld sets it for the drawing order.
    if (auto world = Scenes::find<IsoWorld>())
        node()->setPosition(Vec3(world->toScreen(position_), node()->position().z));
}

}
