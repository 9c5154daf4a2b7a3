#include "lobby/objects/BackgroundObject.h"

namespace game {

DESCRIBE(BackgroundObject) {
    d.base<IsoStaticObject>();
    d.field("depth", &BackgroundObject::depth);
}

void BackgroundObject::onEnable() {
    IsoStaticObject::onEnable();
    node()->setPosition(Vec3(node()->position().xy(), farthest - 0.01f * float(depth)));
}

}
